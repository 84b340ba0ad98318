/*
 * Checks layer numbers against the range 0 to 31 and finds layers by name.
 */
#include "engine/scene/Layers.h"

#include "engine/core/Error.h"

#include <algorithm>

namespace Engine {

std::size_t Layers::IndexOf(int layer) {
    if (layer < 0 || layer > 31)
        throw ArgumentOutOfRangeError("layer");
    return static_cast<std::size_t>(layer);
}

// An empty name gives -1, although it would equal the entry of an unnamed layer.
int Layers::Find(std::string_view name) const {
    const auto found = std::ranges::find(_names, name);
    return name.empty() || found == _names.end() ? -1 : static_cast<int>(found - _names.begin());
}

}
