#pragma once

#include "things/dispensers/AItemDispenser.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Armor {

// A dispenser of outfits, which the player puts on at once.
class OutfitDispenser final : public AItemDispenser {
protected:
    void OnSelected(const ItemCommandData::ActionPerformedData& data) override;
};

}
