#pragma once

#include "activities/hud/ACountdown.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

class DeliveryActivity;

// Shows the remaining time of a timed round. In other rounds it deactivates itself.
class DeliveryTimer final : public ActivitySystem::ACountdown {
public:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Engine::Handle<DeliveryActivity> _activity;
};

}
