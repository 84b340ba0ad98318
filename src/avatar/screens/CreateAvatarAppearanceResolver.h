#pragma once

#include "avatar/screens/ACustomizationScreenAppearanceResolver.h"
#include "avatar/screens/ColorConfig.h"
#include "ui/screenflow/UIEntityBaseConfig.h"
#include "world/items/ItemService.h"

namespace Quenlow::Zimbary::Gameplay::Avatar::Screens {

// Serves a new player: starts with an authored appearance and leads on to the nickname screen, which creates
// the profile.
class CreateAvatarAppearanceResolver final : public ACustomizationScreenAppearanceResolver {
public:
    static constexpr const char* ANALYTICS_ORIGIN = "CreatePlayerScreen";

    // The appearance is passed to this screen as its argument.
    Engine::Handle<ScreenFlow::UIEntityBaseConfig> _chooseNicknameOnboardingScreen;
    Engine::Ref<BodyData::ColorConfig> _defaultSkinToneConfig;
    Engine::Ref<BodyData::ColorConfig> _defaultHairColorConfig;
    int _defaultBodyType = 0;
    // Clothes and a walk.
    ItemSystem::ItemList _defaultAvatarItem;

    AvatarAppearance ResolveInitialAvatarAppearance() override;
    void SubmitAndCloseScreen(const AvatarAppearance& appearance) override;
};

}
