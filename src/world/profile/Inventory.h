#pragma once

#include "engine/values/OrderedMap.h"

namespace Quenlow::Zimbary::Gameplay::ProfileSystem {

// The quantities of a player's items, by global item id. An inventory never changes; it is replaced as a
// whole. Two are equal only if one is a copy of the other, so each new one counts as a change.
class Inventory {
public:
    using Contents = Engine::OrderedMap<int, std::int32_t>;

    Inventory() = default;

    explicit Inventory(Contents contents)
        : _contents(std::make_shared<const Contents>(std::move(contents))) {}

    std::size_t Count() const { return Items().Count(); }

    // Entries with a quantity of 0 count, too.
    bool ContainsKey(int id) const { return Items().Contains(id); }

    std::optional<std::int32_t> TryGetValue(int id) const {
        const std::int32_t* quantity = Items().Find(id);
        return quantity ? std::optional(*quantity) : std::nullopt;
    }

    // Throws KeyNotFoundError for an item that is not in the inventory. A default-constructed inventory has 0
    // of every item.
    std::int32_t operator[](int id) const { return _contents ? _contents->At(id) : 0; }

    // The entries, in the order in which they were added.
    const Contents& Items() const {
        static const Contents none;
        return _contents ? *_contents : none;
    }

    // The inventory with these quantities added. No entry is removed, whatever its quantity becomes.
    friend Inventory operator+(const Inventory& inventory, const Contents& added) {
        Contents sum = inventory.Items();
        for (const auto& [id, quantity] : added) {
            std::int32_t& total = sum[id];
            total = static_cast<std::int32_t>(
                static_cast<std::uint32_t>(total) + static_cast<std::uint32_t>(quantity));
        }
        return Inventory(std::move(sum));
    }

    friend bool operator==(const Inventory&, const Inventory&) = default;

private:
    std::shared_ptr<const Contents> _contents;
};

}
