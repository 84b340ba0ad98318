#pragma once

#include "engine/tasks/Disposable.h"

#include <algorithm>
#include <vector>

namespace Quenlow::Zimbary::Gameplay::Utils {

// A list of disposables that are disposed together, in the order in which they were added. Afterwards the
// list is empty and can be used again. Removed items are not disposed.
class CompositeDisposable final : public Engine::IDisposable {
public:
    using Item = Engine::Ref<Engine::IDisposable>;

    void Add(Item item) { _items.push_back(std::move(item)); }

    // Removes the first occurrence. Returns whether there was one.
    bool Remove(const Item& item) {
        const auto found = std::ranges::find(_items, item);
        if (found == _items.end())
            return false;
        _items.erase(found);
        return true;
    }

    void Clear() { _items.clear(); }

    bool Contains(const Item& item) const { return std::ranges::find(_items, item) != _items.end(); }

    int Count() const { return static_cast<int>(_items.size()); }

    auto begin() const { return _items.begin(); }

    auto end() const { return _items.end(); }

    // If one fails, the following ones are not disposed, and all items stay in the list.
    void Dispose() override {
        for (const Item& item : _items)
            item->Dispose();
        _items.clear();
    }

private:
    std::vector<Item> _items;
};

}
