#pragma once

#include "engine/ui/UiText.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

class DeliveryActivity;

// Counts the time of a timed round down. For other rounds it switches itself off.
class DeliveryTimer final : public Engine::Component {
public:
    Engine::Handle<Engine::UiText> _text;
    // Shown when little time is left.
    Engine::Handle<Engine::SceneNode> _timeEndingState;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    // In seconds.
    static constexpr int LittleTime = 15;

    void Show(int seconds);

    Engine::Handle<DeliveryActivity> _activity;
};

}
