#pragma once

#include "activities/delivery/hud/DeliveryIconHolder.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

// Shows the target buildings of the round, and marks each one when it is done.
class DeliveryTargetsUI final : public Engine::Component {
public:
    // Targets beyond this number are not shown.
    std::vector<Engine::Handle<DeliveryIconHolder>> _slots;

    void OnCreated() override;
    void OnEnabled() override;

private:
    void MarkAsDone(BuildingType building);

    std::vector<BuildingType> _locations;
};

}
