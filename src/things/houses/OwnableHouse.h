#pragma once

#include "things/property/AOwnable.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

// Registers the house and its owner with HouseService.
class OwnableHouse final : public AOwnable {
protected:
    void Add(const EntityId& owner) override;
    void Remove(const EntityId& owner) override;
};

}
