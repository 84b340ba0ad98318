#pragma once

#include "engine/scene/SceneNode.h"
#include "engine/tasks/Task.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

// Plays an animation whenever the local player's health changes.
class ShooterHitAnimationController final : public Engine::Component {
public:
    // Plays when it is activated, and deactivates itself.
    Engine::Handle<Engine::SceneNode> _shooterAnimationController;

    void OnStarted() override { SubscribeToHealth().Forget(); }

private:
    Engine::Task<> SubscribeToHealth();

    void OnHealthChanged(const float&) { _shooterAnimationController->SetActive(true); }
};

}
