#pragma once

#include "avatar/screens/ACustomizationScreenAppearanceResolver.h"
#include "engine/tasks/Task.h"

namespace Quenlow::Zimbary::Gameplay::Avatar::Screens {

// Serves a player in the world: starts with the current appearance and sends the new one to the game server.
// The avatar changes when the server confirms it.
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
