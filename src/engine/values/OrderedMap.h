#pragma once

#include "engine/core/Error.h"
#include "engine/values/Format.h"

#include <cstddef>
#include <functional>
#include <initializer_list>
#include <list>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_set>
#include <utility>
#include <vector>

namespace Engine {

// A map that is iterated in the order in which its keys were added; a replaced value keeps its place. Looking
// up, adding and removing take constant time. A reference to a value stays valid until its entry is removed.
// During an iteration, other entries may be added and removed, but not the one that is being visited.
template <class Key, class Value, class Hash = std::hash<Key>>
class OrderedMap {
    using Entries = std::list<std::pair<const Key, Value>>;

public:
    using value_type = std::pair<const Key, Value>;
    using iterator = typename Entries::iterator;
    using const_iterator = typename Entries::const_iterator;
    // The type of a key in look-ups. Texts are passed without a copy.
    using KeyView = std::conditional_t<std::is_same_v<Key, std::string>, std::string_view, const Key&>;

    OrderedMap() = default;

    // If several entries have the same key, the map has the value of the last at the place of the first.
    OrderedMap(std::initializer_list<value_type> entries) {
        for (const auto& [key, value] : entries)
            Set(key, value);
    }

    OrderedMap(const OrderedMap& other)
        : _entries(other._entries) {
        for (auto entry = _entries.begin(); entry != _entries.end(); ++entry)
            _index.insert(entry);
    }

    OrderedMap(OrderedMap&& other) noexcept { Swap(other); }

    OrderedMap& operator=(OrderedMap other) noexcept {
        Swap(other);
        return *this;
    }

    std::size_t Count() const { return _entries.size(); }

    bool IsEmpty() const { return _entries.empty(); }

    bool Contains(KeyView key) const { return _index.contains(key); }

    // The value under the key, or none.
    Value* Find(KeyView key) {
        const auto found = _index.find(key);
        return found == _index.end() ? nullptr : &(*found)->second;
    }

    const Value* Find(KeyView key) const { return const_cast<OrderedMap*>(this)->Find(key); }

    // The value under the key, which must be there.
    Value& At(KeyView key) {
        if (Value* value = Find(key))
            return *value;
        throw KeyNotFoundError("The given key" + Quoted(key) + " was not present in the dictionary.");
    }

    const Value& At(KeyView key) const { return const_cast<OrderedMap*>(this)->At(key); }

    // The value under the key; if there is none, one made without arguments is added.
    Value& operator[](KeyView key) {
        if (Value* value = Find(key))
            return *value;
        return Append(Key(key), Value());
    }

    Value ValueOr(KeyView key, Value fallback) const {
        const Value* value = Find(key);
        return value ? *value : std::move(fallback);
    }

    // Adds a value under a key that must be new.
    Value& Add(Key key, Value value) {
        if (Contains(key))
            throw ArgumentError(
                "key", "An item with the same key has already been added. Key:" + Quoted(key));
        return Append(std::move(key), std::move(value));
    }

    // Adds the value unless there is one under the key. Returns whether it was added.
    bool TryAdd(Key key, Value value) {
        if (Contains(key))
            return false;
        Append(std::move(key), std::move(value));
        return true;
    }

    // Adds or replaces the value under the key.
    Value& Set(Key key, Value value) {
        if (Value* old = Find(key))
            return *old = std::move(value);
        return Append(std::move(key), std::move(value));
    }

    // Returns whether there was an entry to remove.
    bool Remove(KeyView key) { return Take(key).has_value(); }

    // Removes the entry and returns its value, or none without such an entry.
    std::optional<Value> Take(KeyView key) {
        const auto found = _index.find(key);
        if (found == _index.end())
            return {};
        const iterator entry = *found;
        _index.erase(found);
        // The entry is destroyed last: the key may refer to the key in it, and its destructor may use this
        // map.
        Entries taken;
        taken.splice(taken.begin(), _entries, entry);
        return std::move(entry->second);
    }

    void Clear() {
        OrderedMap old;
        Swap(old);
    }

    std::vector<Key> Keys() const {
        std::vector<Key> keys;
        keys.reserve(Count());
        for (const auto& [key, value] : _entries)
            keys.push_back(key);
        return keys;
    }

    std::vector<Value> Values() const {
        std::vector<Value> values;
        values.reserve(Count());
        for (const auto& [key, value] : _entries)
            values.push_back(value);
        return values;
    }

    iterator begin() { return _entries.begin(); }

    iterator end() { return _entries.end(); }

    const_iterator begin() const { return _entries.begin(); }

    const_iterator end() const { return _entries.end(); }

    // Equal maps hold equal entries in the same order.
    friend bool operator==(const OrderedMap& a, const OrderedMap& b) { return a._entries == b._entries; }

private:
    // The index holds iterators into the list. It hashes and compares them by their keys.
    struct KeyHash {
        using is_transparent = void;

        std::size_t operator()(KeyView key) const {
            if constexpr (std::is_same_v<Key, std::string>)
                return std::hash<std::string_view>()(key);
            else
                return Hash()(key);
        }

        std::size_t operator()(const iterator& entry) const { return (*this)(KeyView(entry->first)); }
    };

    struct KeyEqual {
        using is_transparent = void;

        bool operator()(const iterator& a, const iterator& b) const { return a->first == b->first; }

        bool operator()(KeyView key, const iterator& entry) const { return key == entry->first; }

        bool operator()(const iterator& entry, KeyView key) const { return entry->first == key; }
    };

    static std::string Quoted(KeyView key) {
        if constexpr (HasText<Key>)
            return " '" + ToText(key) + "'";
        else
            return "";
    }

    Value& Append(Key key, Value value) {
        _entries.emplace_back(std::move(key), std::move(value));
        const auto entry = std::prev(_entries.end());
        _index.insert(entry);
        return entry->second;
    }

    void Swap(OrderedMap& other) noexcept {
        _entries.swap(other._entries);
        _index.swap(other._index);
    }

    Entries _entries;
    std::unordered_set<iterator, KeyHash, KeyEqual> _index;
};

}
