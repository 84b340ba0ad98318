#pragma once

#include "engine/values/OrderedMap.h"

#include <concepts>
#include <vector>

namespace Quenlow::Zimbary::Gameplay::Utils::Extensions {

// Whether the pointer leads to no list, or to an empty one.
template <class Pointer>
bool IsNullOrEmpty(const Pointer& list) {
    return !list || list->empty();
}

// The place of the first element that equals the needle, or for which the condition holds; else -1.
template <class T, class Needle>
int IndexOf(const std::vector<T>& haystack, const Needle& needle) {
    for (std::size_t i = 0; i < haystack.size(); ++i) {
        if constexpr (std::predicate<const Needle&, const T&>) {
            if (needle(haystack[i]))
                return static_cast<int>(i);
        } else if (haystack[i] == needle) {
            return static_cast<int>(i);
        }
    }
    return -1;
}

}

namespace Vostra::VXCore::Utils::Extensions {

// Copies every entry of the source; it replaces the one with the same key.
template <class Key, class Value, class Hash>
void Merge(Engine::OrderedMap<Key, Value, Hash>& dest, const Engine::OrderedMap<Key, Value, Hash>& source) {
    for (const auto& [key, value] : source)
        dest.Set(key, value);
}

}
