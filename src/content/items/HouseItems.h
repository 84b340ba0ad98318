#pragma once

#include "world/items/HouseItem.h"
#include "world/items/ItemService.h"

// The items for houses that players can build.
namespace Content {

using Quenlow::Zimbary::Gameplay::ItemSystem::Houses::HouseItem;

void BuildCottageItem(HouseItem& item);
void BuildBeachHouseItem(HouseItem& item);
void BuildTownHouseItem(HouseItem& item);
void BuildVillaItem(HouseItem& item);

void BuildHouseItems(Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& list);

}
