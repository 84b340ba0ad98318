#pragma once

#include "avatar/screens/ACustomizationScreenAppearanceResolver.h"
#include "avatar/screens/ColorConfig.h"
#include "ui/screenflow/UIEntityBaseConfig.h"
#include "world/items/ItemService.h"

namespace Quenlow::Zimbary::Gameplay::Avatar::Screens {

// For a new player: starts from what was authored, and leads on to the choice of a nickname, which makes the
// profile.
class CreateAvatarAppearanceResolver final : public ACustomizationScreenAppearanceResolver {
public:
    static constexpr const char* ANALYTICS_ORIGIN = "CreatePlayerScreen";

    // Gets the appearance as its argument.
    Engine::Handle<ScreenFlow::UIEntityBaseConfig> _chooseNicknameOnboardingScreen;
    Engine::Ref<BodyData::ColorConfig> _defaultSkinToneConfig;
    Engine::Ref<BodyData::ColorConfig> _defaultHairColorConfig;
    int _defaultBodyType = 0;
    // Clothes, and the walk.
    ItemSystem::ItemList _defaultAvatarItem;

    AvatarAppearance ResolveInitialAvatarAppearance() override;
    void SubmitAndCloseScreen(const AvatarAppearance& appearance) override;
};

}
