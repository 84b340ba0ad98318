#pragma once

#include "things/dispensers/AItemDispenser.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Weapon {

// Gives things to hold: weapons, above all.
class HoldableDispenser final : public AItemDispenser {
protected:
    void OnSelected(const ItemCommandData::ActionPerformedData& data) override;
};

}
