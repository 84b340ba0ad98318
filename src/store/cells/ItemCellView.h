#pragma once

#include "store/cells/ItemCellData.h"
#include "ui/buttons/TweenButton.h"
#include "ui/lists/DynamicScrollView.h"
#include "ui/thumbnails/ThumbnailController.h"

namespace Quenlow::Zimbary::Gameplay::ItemSystem {

// Shows an item with its picture; a click on it picks the item.
class ItemCellView final : public Engine::UiComponent, public UI::IListingItem<Engine::Ref<ItemCellData>> {
public:
    Engine::Handle<Tools::TweenButton> _button;
    // May be none.
    Engine::Handle<UI::Thumbnails::ThumbnailController> _thumbnail;

    Engine::EventPort<void(ItemCellView&, const Engine::Ref<ItemCellData>&)>& OnSelect() { return _onSelect; }

    void Init(const Engine::Ref<ItemCellData>& item) override {
        _itemCellData = item;
        _button->SetSelected(item->IsSelected);
        if (_thumbnail)
            _thumbnail->LoadThumbnail(item->ThumbnailAsset()).Forget();
    }

    void OnCreated() override {
        _button->OnClick().Subscribe(this, [this] { _onSelect.Raise(*this, _itemCellData); });
    }

private:
    Engine::Ref<ItemCellData> _itemCellData;
    Engine::Event<void(ItemCellView&, const Engine::Ref<ItemCellData>&)> _onSelect;
};

class ItemScrollView final : public UI::DynamicScrollView<ItemCellView, Engine::Ref<ItemCellData>> {};

}
