#pragma once

#include "foundation/pools/Pool.h"
#include "ui/lists/ADynamicScrollView.h"
#include "ui/lists/IListingItem.h"

#include <map>

namespace Quenlow::Zimbary::Gameplay::UI {

// A grid of cells in a scroll area, for any number of items. Only items in or near the viewport have a cell,
// and cells are reused. The game's lists choose the types of cell and item. Items are found by equality, so
// references to objects serve best.
template <class TView, class TData>
class DynamicScrollView : public ADynamicScrollView {
    static_assert(std::derived_from<TView, IListingItem<TData>>);

public:
    Engine::Handle<TView> _template;

    Engine::EventPort<void(TView&, const TData&)>& OnCreateItem() { return _onCreateItem; }

    Engine::EventPort<void(TView&, const TData&)>& OnRemoveItem() { return _onRemoveItem; }

    // Subscribes the owner's function to an event of each cell, for as long as the cell shows an item.
    // `event` is the member function that returns the event.
    template <class Event, class Owner, class Function>
    void SubscribeToCells(Event event, Owner* owner, Function function) {
        using Port = std::remove_cvref_t<std::invoke_result_t<Event, TView&>>;
        const typename Port::Handler handler(owner, function);
        _onCreateItem.Subscribe(
            owner, [=](TView& view, const TData&) { std::invoke(event, view).Subscribe(handler); });
        _onRemoveItem.Subscribe(
            owner, [=](TView& view, const TData&) { std::invoke(event, view).Unsubscribe(handler); });
    }

    // Raised when all slots are generated, with the cells that exist then.
    Engine::EventPort<void(const std::vector<Engine::Handle<TView>>&)>& OnCompleteListingGeneration() {
        return _onCompleteListingGeneration;
    }

    // Replaces all items.
    virtual void Generate(std::vector<TData> data) {
        _isGenerating = true;
        Initialize();
        DestroyAllItems();
        _dataSource = std::move(data);
        GenerateSlots();
    }

    const std::vector<TData>& DataSource() const { return _dataSource; }

    // The cells that exist at the moment.
    std::vector<Engine::Handle<TView>> Listing() const {
        std::vector<Engine::Handle<TView>> views;
        for (const auto& [index, view] : _itemsAtSlot)
            views.push_back(view);
        return views;
    }

    // Calls Init again on the cell of the first item that matches, if it has a cell.
    template <std::predicate<const TData&> Match>
    void Refresh(const Match& match) {
        const int index = IndexOf(match);
        if (const Engine::Handle<TView> view = ViewAt(index))
            view->Init(ItemAt(index));
    }

    void Refresh(const TData& itemData) { Refresh(EqualTo(itemData)); }

    void RefreshAll() {
        for (const auto& [index, view] : std::map(_itemsAtSlot))
            view->Init(ItemAt(index));
    }

    // The item's cell, or none.
    Engine::Handle<TView> FindViewByData(const TData& itemData) const {
        return ViewAt(IndexOf(EqualTo(itemData)));
    }

    void ScrollTo(const TData& itemToFocus) {
        if (const int index = IndexOf(EqualTo(itemToFocus)); index >= 0)
            RequestScroll(index);
    }

    void DestroyAllItems() override {
        while (!_itemsAtSlot.empty())
            RemoveItemAt(_itemsAtSlot.begin()->first);
    }

protected:
    // Called just before OnCreateItem is raised.
    virtual void OnItemCreated(TView&, const TData&) {}

    // Called just before OnRemoveItem is raised.
    virtual void OnItemRemoved(TView&, const TData&) {}

private:
    static auto EqualTo(const TData& itemData) {
        return [&itemData](const TData& item) { return item == itemData; };
    }

    // The index of the first item that matches, or -1.
    int IndexOf(const auto& match) const {
        const auto found = std::ranges::find_if(_dataSource, match);
        return found == _dataSource.end() ? -1 : static_cast<int>(found - _dataSource.begin());
    }

    // Returns a copy, since initializing a cell may change the list.
    TData ItemAt(int index) const { return _dataSource.at(static_cast<std::size_t>(index)); }

    Engine::Handle<TView> ViewAt(int index) const {
        const auto found = _itemsAtSlot.find(index);
        return found == _itemsAtSlot.end() ? nullptr : found->second;
    }

    int ItemCount() const override { return static_cast<int>(_dataSource.size()); }

    Engine::Vector2 TemplateSize() const override {
        return _template->Node().template Require<Engine::Rectangle>().Size();
    }

    void CreateItemAt(int index) override {
        if (index >= ItemCount() || _itemsAtSlot.contains(index))
            return;
        const Engine::Handle<TView> view = Utils::Poolable::Pool::Instantiate(_template, {SlotAt(index)});
        auto& rectangle = view->Node().template Require<Engine::Rectangle>();
        const Engine::Transform& original = _template->Transform();
        rectangle.SetLocalPosition(original.LocalPosition());
        rectangle.SetLocalScale(original.LocalScale());
        rectangle.SetLocalRotation(original.LocalRotation());
        if (_canOverrideItemRectTransform) {
            rectangle.SetPivot(Engine::Vector2(0.5f));
            rectangle.Fill();
        }
        _itemsAtSlot.emplace(index, view);
        const TData item = ItemAt(index);
        view->Init(item);
        OnItemCreated(*view, item);
        _onCreateItem.Raise(*view, item);
    }

    void RemoveItemAt(int index) override {
        const auto removed = _itemsAtSlot.extract(index);
        if (!removed || !removed.mapped())
            return;
        const Engine::Handle<TView>& view = removed.mapped();
        const TData item = ItemAt(index);
        OnItemRemoved(*view, item);
        _onRemoveItem.Raise(*view, item);
        Utils::Poolable::Pool::Destroy(view);
    }

    void OnGenerated() override { _onCompleteListingGeneration.Raise(Listing()); }

    std::vector<TData> _dataSource;
    std::map<int, Engine::Handle<TView>> _itemsAtSlot;
    Engine::Event<void(TView&, const TData&)> _onCreateItem;
    Engine::Event<void(TView&, const TData&)> _onRemoveItem;
    Engine::Event<void(const std::vector<Engine::Handle<TView>>&)> _onCompleteListingGeneration;
};

}
