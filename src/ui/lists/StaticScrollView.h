#pragma once

#include "engine/scene/Template.h"
#include "engine/ui/Layout.h"
#include "ui/lists/IListingItem.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// A row with one cell for each item. All cells exist until Generate is called again.
template <class TView, class TData>
class StaticScrollView : public Engine::UiComponent {
    static_assert(std::derived_from<TView, IListingItem<TData>>);

public:
    Engine::Handle<Engine::HorizontalLayout> _layout;

    // Replaces all items. While the object is inactive, no cells are created.
    void Generate(std::vector<TData> data) {
        _formerItems = std::exchange(_items, {});
        _dataSource = std::move(data);
        if (Node().IsActive())
            GenerateView();
        for (const Engine::Handle<TView>& item : std::exchange(_formerItems, {})) {
            if (item)
                Engine::Destroy(item->Node());
        }
    }

protected:
    const std::vector<TData>& DataSource() const { return _dataSource; }

    // The template of the item's cell.
    virtual Engine::Handle<TView> GetTemplate(const TData&) { return nullptr; }

    virtual void GenerateView() {
        for (const TData& item : _dataSource) {
            TView& view = Engine::Copy(*GetTemplate(item), _layout->Node());
            _items.emplace_back(view);
            view.Init(item);
        }
    }

    std::vector<Engine::Handle<TView>> _items;
    // The cells before Generate. GenerateView may move some of them to the new ones.
    std::vector<Engine::Handle<TView>> _formerItems;

private:
    std::vector<TData> _dataSource;
};

}
