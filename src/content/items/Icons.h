#pragma once

#include "world/items/ItemService.h"

namespace Content {

// The item's picture, which is taken when it is first wanted.
Quenlow::AddressableExtras::AddressableAsset<Engine::Sprite> IconOf(
    const Quenlow::Zimbary::Gameplay::ItemSystem::AItem& item);

// Gives each item of the list a name of its own, and for an icon the item's picture, which is taken when it
// is first wanted. An item that has got one already keeps it.
Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& WithIcons(
    Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& list);

}
