#pragma once

#include "activities/shooter/ShooterGameController.h"
#include "engine/ui/UiText.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

// Shows the score of the round.
class ShooterGameInfoScore final : public Engine::Component {
public:
    Engine::Handle<Engine::UiText> _text;
    // Plays when it is activated, and deactivates itself.
    Engine::Handle<Engine::SceneNode> _counterUpAnimation;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void SetScore(int score);

    // None outside a zone.
    Engine::Handle<ShooterGameController> _round;
};

}
