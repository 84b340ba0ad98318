#pragma once

#include "activities/delivery/DeliveryActivityConfig.h"
#include "engine/scene/Component.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

// The picture of a building.
class DeliveryIcon final : public Engine::Component {
public:
    BuildingType Type{};
};

}
