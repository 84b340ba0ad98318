#pragma once

#include "ui/buttons/TweenButton.h"
#include "ui/lists/DynamicScrollView.h"
#include "ui/thumbnails/ThumbnailController.h"
#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::HotBar {

// An item that the player can use, or put on the hot bar.
struct FavoriteCellData final : Engine::Counted {
    explicit FavoriteCellData(Engine::Ref<ItemSystem::AItem> item, bool isFavorite)
        : Item(std::move(item))
        , IsFavorite(isFavorite) {}

    const Engine::Ref<ItemSystem::AItem> Item;
    // In use.
    bool IsSelected = false;
    bool IsFavorite;
};

// Shows it with its picture and a star. A click on it uses the item, one on the star is for the hot bar.
class FavoriteCellView final : public Engine::UiComponent,
                               public UI::IListingItem<Engine::Ref<FavoriteCellData>> {
public:
    using DataRef = Engine::Ref<FavoriteCellData>;

    Engine::Handle<Tools::TweenButton> _button;
    Engine::Handle<Tools::TweenButton> _favorite;
    Engine::Handle<UI::Thumbnails::ThumbnailController> _thumbnail;

    Engine::EventPort<void(const DataRef&)>& OnSelect() { return _onSelect; }

    Engine::EventPort<void(const DataRef&)>& OnFavoriteClicked() { return _onFavoriteClicked; }

    void Init(const DataRef& data) override {
        _data = data;
        _button->SetSelected(data->IsSelected);
        _favorite->SetSelected(data->IsFavorite);
        _thumbnail->LoadThumbnail(data->Item->Icon()).Forget();
    }

    void OnCreated() override {
        _button->OnClick().Subscribe(this, [this] { _onSelect.Raise(DataRef(_data)); });
        _favorite->OnClick().Subscribe(this, [this] { _onFavoriteClicked.Raise(DataRef(_data)); });
    }

private:
    DataRef _data;
    Engine::Event<void(const DataRef&)> _onSelect;
    Engine::Event<void(const DataRef&)> _onFavoriteClicked;
};

class FavoriteScrollView final : public UI::DynamicScrollView<FavoriteCellView, FavoriteCellView::DataRef> {};

}
