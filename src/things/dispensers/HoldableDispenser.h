#pragma once

#include "things/dispensers/AItemDispenser.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Weapon {

// A dispenser of holdable items, such as weapons.
class HoldableDispenser final : public AItemDispenser {
protected:
    void OnSelected(const ItemCommandData::ActionPerformedData& data) override;
};

}
