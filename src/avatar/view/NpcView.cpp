#include "avatar/view/NpcView.h"

namespace Quenlow::Zimbary::Gameplay::Avatar {

using namespace Engine;

void NpcView::OnCreated() {
    _avatar->CharacterCreated().Subscribe(this, &NpcView::OnCharacterCreated);
}

void NpcView::OnCharacterCreated(AvatarAssembly::AssembledAvatar&) {
    ShaderValues colors;
    colors.SetColor(ShaderPropertyId("_SkinColor"), _skinColor);
    colors.SetColor(ShaderPropertyId("_HairColor"), _hairColor);
    GetInChildren<SkinnedMeshRenderer>()->SetPropertyBlock(std::move(colors));
}

}
