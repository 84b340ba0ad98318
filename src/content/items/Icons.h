#pragma once

#include "world/items/ItemService.h"

namespace Content {

// The item's picture, which is taken when it is first wanted.
Quenlow::AddressableExtras::AddressableAsset<Engine::Sprite> IconOf(
    const Quenlow::Zimbary::Gameplay::ItemSystem::AItem& item);

// Gives each item of the list its picture for an icon, and a name of its own if it has none.
Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& WithIcons(
    Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& list);

}
