#pragma once

#include "engine/tasks/Disposable.h"

#include <algorithm>
#include <vector>

namespace Quenlow::Zimbary::Gameplay::Utils {

// Disposables that are released together, in the order in which they were added. Afterwards it is empty and
// can be filled again. What is taken out before that is not disposed.
class CompositeDisposable final : public Engine::IDisposable {
public:
    using Item = Engine::Ref<Engine::IDisposable>;

    void Add(Item item) { _items.push_back(std::move(item)); }

    // Takes out the first occurrence; says whether there was one.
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

    // If one fails, those after it are not disposed, and all stay.
    void Dispose() override {
        for (const Item& item : _items)
            item->Dispose();
        _items.clear();
    }

private:
    std::vector<Item> _items;
};

}
