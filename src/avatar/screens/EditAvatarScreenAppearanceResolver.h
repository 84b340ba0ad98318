#pragma once

#include "avatar/screens/ACustomizationScreenAppearanceResolver.h"
#include "engine/tasks/Task.h"

namespace Quenlow::Zimbary::Gameplay::Avatar::Screens {

// For a player in the world: starts from his present look, and sends the new one to the game server. His
// avatar changes when the server says so.
class EditAvatarScreenAppearanceResolver final : public ACustomizationScreenAppearanceResolver {
public:
    static constexpr const char* ANALYTICS_ORIGIN = "EquipScreen";

    AvatarAppearance ResolveInitialAvatarAppearance() override;

    void SubmitAndCloseScreen(const AvatarAppearance& appearance) override {
        SaveAndCloseAsync(appearance).Forget();
    }

private:
    Engine::Task<> SaveAndCloseAsync(AvatarAppearance appearance);
};

}
