#pragma once

#include "engine/values/OrderedMap.h"

#include <google/protobuf/repeated_field.h>
#include <type_traits>
#include <utility>

namespace Quenlow::Zimbary::Gameplay::Server {

// Converts a map field of a message, such as Inventory's `itemIdToQuantity`, to an OrderedMap.
//
// The map class that protobuf generates loses the order of the received entries, in which the game shows and
// applies them. The schemas therefore declare maps as repeated entries of a key and a value, which have the
// same binary form. If a key occurs twice, the map has its last value at its first position.
template <class Entry>
auto ToOrderedMap(const google::protobuf::RepeatedPtrField<Entry>& entries) {
    using Key = std::remove_cvref_t<decltype(std::declval<const Entry&>().key())>;
    using Value = std::remove_cvref_t<decltype(std::declval<const Entry&>().value())>;
    Engine::OrderedMap<Key, Value> map;
    for (const Entry& entry : entries)
        map.Set(entry.key(), entry.value());
    return map;
}

}
