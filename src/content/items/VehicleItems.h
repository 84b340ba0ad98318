/*
 * Declares the function that appends the vehicle items to a list.
 */
#pragma once

#include "world/items/ItemService.h"
#include "world/items/VehicleItem.h"

namespace Content {

void BuildVehicleItems(Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& list);

}
