#pragma once

#include "engine/values/OrderedMap.h"

#include <concepts>
#include <vector>

namespace Quenlow::Zimbary::Gameplay::Utils::Extensions {

// Whether the pointer is null or its list is empty.
template <class Pointer>
bool IsNullOrEmpty(const Pointer& list) {
    return !list || list->empty();
}

// The index of the first element that equals the needle, or for which the needle returns true; otherwise -1.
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

// Copies all entries of the source, replacing entries with the same key.
template <class Key, class Value, class Hash>
void Merge(Engine::OrderedMap<Key, Value, Hash>& dest, const Engine::OrderedMap<Key, Value, Hash>& source) {
    for (const auto& [key, value] : source)
        dest.Set(key, value);
}

}
