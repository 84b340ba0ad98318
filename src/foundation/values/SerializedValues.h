#pragma once

#include "engine/values/OrderedMap.h"
#include "engine/values/Uri.h"

#include <optional>

// What authored data is made of, beside plain values.
namespace Quenlow::Zimbary::Gameplay::Utils {

template <class TKey, class TValue>
using SerializedDictionary = Engine::OrderedMap<TKey, TValue>;

template <class T>
using SerializedNullable = std::optional<T>;

// An address that is kept as text and read when it is used.
struct SerializedUri {
    std::string _value;

    // None for a blank text; throws FormatError for one that is no address.
    operator std::optional<Engine::Uri>() const;

    // Whether the text can be used here.
    static bool ValidateUri(std::string_view text);
};

}
