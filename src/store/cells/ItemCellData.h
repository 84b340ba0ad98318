#pragma once

#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::ItemSystem {

// An item in a list from which the player picks.
class ItemCellData final : public Engine::Counted {
public:
    explicit ItemCellData(Engine::Ref<AItem> item, bool isSelected = false)
        : Item(std::move(item))
        , IsSelected(isSelected) {}

    const Engine::Ref<AItem> Item;
    bool IsSelected;

    const AddressableExtras::AddressableAsset<Engine::Sprite>& ThumbnailAsset() const { return Item->Icon(); }

    const TagSystem::TagArray& Tags() const { return Item->Tags(); }
};

}
