#pragma once

#include "world/items/ItemService.h"

namespace Content {

// The address of the item's icon. The icon is rendered when it is first loaded.
Quenlow::AddressableExtras::AddressableAsset<Engine::Sprite> IconOf(
    const Quenlow::Zimbary::Gameplay::ItemSystem::AItem& item);

// Sets the icon of each item in the list. An item without a name is named after its text key.
Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& WithIcons(
    Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& list);

}
