#pragma once

#include "engine/values/OrderedMap.h"

#include <google/protobuf/repeated_field.h>
#include <type_traits>
#include <utility>

namespace Quenlow::Zimbary::Gameplay::Server {

// Reads a map field of a message, such as Inventory's `itemIdToQuantity`.
//
// The class that protobuf generates for a map forgets the order of the wire, which is the order that the game
// shows and applies things in. So the schemas declare maps as what they are on the wire: repeated entries of
// a key and a value. A key that comes twice has its last value, in its first place.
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
