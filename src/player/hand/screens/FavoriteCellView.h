#pragma once

#include "store/cells/BaseItemCellView.h"
#include "ui/lists/DynamicScrollView.h"
#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::HotBar {

// An item that the player can use, or put on the hot bar. It is selected while it is in use.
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

// Shows it with its picture, a star, and whether it is locked. A click on it uses the item, one on the star
// is for the hot bar.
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
