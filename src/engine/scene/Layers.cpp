#include "engine/scene/Layers.h"

#include <algorithm>

namespace Engine {

int Layers::Find(std::string_view name) const {
    const auto found = std::ranges::find(_names, name);
    return name.empty() || found == _names.end() ? -1 : static_cast<int>(found - _names.begin());
}

}
