#pragma once

#include "activities/delivery/DeliveryActivityConfig.h"

namespace Content::Parcels {

using Quenlow::Zimbary::Gameplay::Delivery::DeliveryActivityConfig;

// Letters for everybody, in any order.
void BuildLettersRound(DeliveryActivityConfig& round);

// One after the other, before it melts.
void BuildIceCreamRound(DeliveryActivityConfig& round);

// To be fetched from a pile first.
void BuildNewspapersRound(DeliveryActivityConfig& round);

}
