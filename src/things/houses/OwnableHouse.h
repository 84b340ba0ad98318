#pragma once

#include "things/property/AOwnable.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

// Tells the house service whose house this is.
class OwnableHouse final : public AOwnable {
protected:
    void Add(const EntityId& owner) override;
    void Remove(const EntityId& owner) override;
};

}
