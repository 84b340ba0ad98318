#pragma once

#include "engine/ui/DoubleClick.h"
#include "store/cells/ItemCellAnimationView.h"
#include "ui/buttons/TweenButton.h"
#include "ui/lists/IListingItem.h"
#include "ui/thumbnails/ThumbnailController.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// Base of selectable cells: shows the item's picture, whether it is selected and whether it is locked, and
// raises an event on a click. TView is the subclass itself.
template <class TView, std::derived_from<ISelectableCellData> TData>
class BaseItemCellView : public Engine::UiComponent, public IListingItem<Engine::Ref<TData>> {
public:
    Engine::Handle<Tools::TweenButton> _button;
    // May be none.
    Engine::Handle<Thumbnails::ThumbnailController> _thumbnail;
    // None for items that are never locked.
    Engine::Handle<ItemCellAnimationView> _animationView;

    Engine::EventPort<void(TView&, const Engine::Ref<TData>&)>& OnSelect() { return _onSelect; }

    void Init(const Engine::Ref<TData>& item) override {
        _itemCellData = item;
        _button->SetSelected(item->IsSelected);
        if (_thumbnail)
            ShowPicture(item->ThumbnailAsset());
        if (_animationView)
            _animationView->ApplyState(item->PassState);
    }

    void Selected() { _button->SetSelected(true); }

    void Unselected() { _button->SetSelected(false); }

    void OnCreated() override {
        _button->OnClick().Subscribe(this, [this] {
            // A second click takes the selection back, but not within a double click.
            if (!_doubleClick.IsSecond())
                _onSelect.Raise(Itself(), _itemCellData);
        });
    }

protected:
    const Engine::Ref<TData>& ItemCellData() const { return _itemCellData; }

    TView& Itself() { return static_cast<TView&>(*this); }

private:
    void ShowPicture(const AddressableExtras::AddressableAsset<Engine::Sprite>& asset) {
        if (asset.RuntimeKey().IsValid())
            _thumbnail->LoadThumbnail(asset).Forget();
        else // The cell may still show the picture of another item.
            _thumbnail->LoadBlankThumbnail(Engine::Color::Clear, true).Forget();
    }

    Engine::Ref<TData> _itemCellData;
    Engine::DoubleClick _doubleClick;
    Engine::Event<void(TView&, const Engine::Ref<TData>&)> _onSelect;
};

// A cell with a second button that marks the item as a favourite.
template <class TView, std::derived_from<ISelectableCellData> TData>
class FavoritableCellView : public BaseItemCellView<TView, TData> {
public:
    Engine::Handle<Tools::TweenButton> _favorite;

    Engine::EventPort<void(TView&, const Engine::Ref<TData>&)>& OnFavoriteClicked() {
        return _onFavoriteClicked;
    }

    void SetFavorite(bool isFavorite) { _favorite->SetSelected(isFavorite); }

    void OnCreated() override {
        BaseItemCellView<TView, TData>::OnCreated();
        _favorite->OnClick().Subscribe(
            this, [this] { _onFavoriteClicked.Raise(this->Itself(), this->ItemCellData()); });
    }

private:
    Engine::Event<void(TView&, const Engine::Ref<TData>&)> _onFavoriteClicked;
};

}
