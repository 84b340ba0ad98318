#pragma once

#include "engine/scene/SceneNode.h"
#include "engine/tasks/Task.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

// Lets the player see that his health has changed.
class ShooterHitAnimationController final : public Engine::Component {
public:
    // Plays when it is switched on, and goes by itself.
    Engine::Handle<Engine::SceneNode> _shooterAnimationController;

    void OnStarted() override { FollowHealth().Forget(); }

private:
    Engine::Task<> FollowHealth();

    void OnHealthChanged(const float&) { _shooterAnimationController->SetActive(true); }
};

}
