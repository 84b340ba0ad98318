/*
 * Builds the starting appearance from configured defaults and, on submit, reports the choice to
 * analytics before passing it to the next screen. It saves nothing itself.
 */
#include "avatar/screens/CreateAvatarAppearanceResolver.h"

#include "foundation/services/ServiceLocator.h"
#include "ui/screenflow/ScreenManager.h"
#include "world/analytics/PlayerAppearanceEvent.h"

namespace Quenlow::Zimbary::Gameplay::Avatar::Screens {

using namespace Engine;
using Analytics::GameAnalyticsEvent::PlayerAppearanceEvent;

AvatarAppearance CreateAvatarAppearanceResolver::ResolveInitialAvatarAppearance() {
    // The body type is configured as an integer but used as a float, so 1 becomes 1.0. The item
    // list starts empty and is filled with ids below.
    AvatarAppearance appearance{{static_cast<float>(_defaultBodyType), _defaultSkinToneConfig->Color(),
                                    _defaultHairColorConfig->Color()},
        {}};
    for (const auto& item : _defaultAvatarItem)
        appearance.EquippedItems.push_back(item->Id());
    return appearance;
}

void CreateAvatarAppearanceResolver::SubmitAndCloseScreen(const AvatarAppearance& appearance) {
    Make<PlayerAppearanceEvent>(Analytics::GameAnalyticsEvent::EquipOutfitParameters{
                                    appearance.Dna, appearance.EquippedItems, ANALYTICS_ORIGIN})
        ->Send();
    // The trigger carries the appearance, so the choice travels on with it.
    Utils::ServiceLocator::Get<ScreenFlow::ScreenManager>()->SendTrigger(
        _chooseNicknameOnboardingScreen, appearance);
}

}
