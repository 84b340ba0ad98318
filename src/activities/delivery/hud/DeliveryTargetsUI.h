#pragma once

#include "activities/delivery/hud/DeliveryIconHolder.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

// The buildings of the round, which are ticked off one by one.
class DeliveryTargetsUI final : public Engine::Component {
public:
    // Further targets are not shown.
    std::vector<Engine::Handle<DeliveryIconHolder>> _slots;

    void OnCreated() override;
    void OnEnabled() override;

private:
    void TickOff(BuildingType building);

    std::vector<BuildingType> _locations;
};

}
