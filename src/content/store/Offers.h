#pragma once

#include "store/catalogue/DynamicStoreService.h"
#include "world/items/ItemService.h"

// What the game's store shows of the offers in its catalogue, and the pass that it sells.
namespace Content {

void BuildPasses(Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& list);

std::vector<Quenlow::Zimbary::Gameplay::Store::DynamicStoreService::Cell> StoreCells();

}
