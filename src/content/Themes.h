#pragma once

#include "world/items/ItemService.h"

namespace Content {

// The looks that the world can have.
void BuildThemes(Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& list);

}
