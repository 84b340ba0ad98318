#pragma once

#include "activities/hud/ACountdown.h"
#include "activities/shooter/ShooterGameController.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

// Counts the time of the round down.
class ShooterGameInfoTimer final : public ActivitySystem::ACountdown {
public:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    // None outside a zone.
    Engine::Handle<ShooterGameController> _round;
};

}
