#pragma once

#include "activities/delivery/DeliveryActivityConfig.h"

namespace Content::Parcels {

using Quenlow::Zimbary::Gameplay::Delivery::DeliveryActivityConfig;

// Letters for all doors, in any order.
void BuildLettersRound(DeliveryActivityConfig& round);

// Ice cream for several doors, one after the other, within a time limit.
void BuildIceCreamRound(DeliveryActivityConfig& round);

// Newspapers that the player first fetches from a pile.
void BuildNewspapersRound(DeliveryActivityConfig& round);

}
