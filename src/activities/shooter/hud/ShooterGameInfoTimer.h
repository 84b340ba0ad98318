#pragma once

#include "activities/hud/ACountdown.h"
#include "activities/shooter/ShooterGameController.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

// Shows the remaining time of the round.
class ShooterGameInfoTimer final : public ActivitySystem::ACountdown {
public:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    // None outside a zone.
    Engine::Handle<ShooterGameController> _round;
};

}
