#pragma once

#include "store/cells/BaseItemCellView.h"
#include "ui/lists/DynamicScrollView.h"
#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::HotBar {

// The cell data of an item that can be a favourite. The cell is selected while the item is in use.
struct FavoriteCellData final : UI::ISelectableCellData {
    explicit FavoriteCellData(Engine::Ref<ItemSystem::AItem> item, bool isFavorite)
        : Item(std::move(item))
        , IsFavorite(isFavorite) {}

    const AddressableExtras::AddressableAsset<Engine::Sprite>& ThumbnailAsset() const override {
        return Item->Icon();
    }

    const Engine::Ref<ItemSystem::AItem> Item;
    bool IsFavorite;
};

// Shows an item with its picture, its lock state and a star for favourites.
class FavoriteCellView final : public UI::FavoritableCellView<FavoriteCellView, FavoriteCellData> {
public:
    using DataRef = Engine::Ref<FavoriteCellData>;

    void Init(const DataRef& data) override {
        FavoritableCellView::Init(data);
        SetFavorite(data->IsFavorite);
    }
};

class FavoriteScrollView final : public UI::DynamicScrollView<FavoriteCellView, FavoriteCellView::DataRef> {};

}
