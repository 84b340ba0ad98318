#pragma once

#include "store/cells/ISelectableCellData.h"
#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::ItemSystem {

// The cell data of an item.
class ItemCellData final : public UI::ISelectableCellData {
public:
    explicit ItemCellData(Engine::Ref<AItem> item, ContentPassState passState = ContentPassState::Disabled,
        bool isSelected = false)
        : Item(std::move(item)) {
        PassState = passState;
        IsSelected = isSelected;
    }

    const Engine::Ref<AItem> Item;

    const AddressableExtras::AddressableAsset<Engine::Sprite>& ThumbnailAsset() const override {
        return Item->Icon();
    }

    const TagSystem::TagArray& Tags() const { return Item->Tags(); }
};

}
