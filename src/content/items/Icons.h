#pragma once

#include "world/items/ItemService.h"

namespace Content {

// Gives each item of the list a name of its own, and for an icon the item's picture, which is taken when it
// is first wanted. An item that has got one already keeps it.
Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& WithIcons(
    Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& list);

}
