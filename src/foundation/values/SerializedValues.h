#pragma once

#include "engine/values/OrderedMap.h"
#include "engine/values/Uri.h"

#include <optional>

// Types for the fields of authored data.
namespace Quenlow::Zimbary::Gameplay::Utils {

template <class TKey, class TValue>
using SerializedDictionary = Engine::OrderedMap<TKey, TValue>;

template <class T>
using SerializedNullable = std::optional<T>;

// A URL that is stored as text and parsed when it is used.
struct SerializedUri {
    std::string _value;

    // None for a blank text. Throws FormatError for an invalid URL.
    operator std::optional<Engine::Uri>() const;

    // Whether the text is blank or a valid URL.
    static bool ValidateUri(std::string_view text);
};

}
