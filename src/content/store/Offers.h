#pragma once

#include "store/catalogue/DynamicStoreService.h"

// What the game's store shows of the offers in its catalogue.
namespace Content {

std::vector<Quenlow::Zimbary::Gameplay::Store::DynamicStoreService::Cell> StoreCells();

}
