#pragma once

#include "store/catalogue/DynamicStoreService.h"
#include "world/items/ItemService.h"

// The cards for the offers in the store's catalogue, and the pass that the store sells.
namespace Content {

void BuildPasses(Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& list);

std::vector<Quenlow::Zimbary::Gameplay::Store::DynamicStoreService::Cell> StoreCells();

}
