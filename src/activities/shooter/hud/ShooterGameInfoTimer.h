#pragma once

#include "activities/shooter/ShooterGameController.h"
#include "engine/ui/UiText.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

// Counts the time of the round down.
class ShooterGameInfoTimer final : public Engine::Component {
public:
    Engine::Handle<Engine::UiText> _text;
    // Shown when little time is left.
    Engine::Handle<Engine::SceneNode> _timeEndingState;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    // In seconds.
    static constexpr int LittleTime = 15;

    void SetTime(int time);

    // None outside a zone.
    Engine::Handle<ShooterGameController> _round;
};

}
