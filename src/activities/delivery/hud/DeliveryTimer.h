#pragma once

#include "activities/hud/ACountdown.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

class DeliveryActivity;

// Counts the time of a timed round down. For other rounds it switches itself off.
class DeliveryTimer final : public ActivitySystem::ACountdown {
public:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Engine::Handle<DeliveryActivity> _activity;
};

}
