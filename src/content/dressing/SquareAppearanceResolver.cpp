#include "content/dressing/SquareAppearanceResolver.h"

#include "avatar/view/CharacterView.h"
#include "engine/scene/Scene.h"
#include "foundation/services/ServiceLocator.h"
#include "player/character/CharacterController.h"
#include "ui/screenflow/ScreenManager.h"

namespace Content::Dressing {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;

void SquareAppearanceResolver::SubmitAndCloseScreen(const Appearance& appearance) {
    _appearance = appearance;
    if (const auto player = FindAny<Character::CharacterController>()) {
        const auto view = player->GetInChildren<Quenlow::Zimbary::Gameplay::Avatar::CharacterView>();
        view->EquipItems(appearance.EquippedItems);
        view->ChangeDna(appearance.Dna);
        view->BuildCharacter();
    }
    Utils::ServiceLocator::Get<Quenlow::ScreenFlow::ScreenManager>()->MoveBack();
}

}
