/*
 * Looks up built-in contents by name and returns copies, as text or as bytes; a resource without
 * content gives an empty value, which differs from none.
 */
#include "engine/device/Resources.h"

namespace Engine {

std::optional<std::string> Resources::Text(std::string_view name) const {
    const auto found = _contents.find(name);
    return found == _contents.end() ? std::nullopt : std::optional(found->second);
}

std::optional<Bytes> Resources::Data(std::string_view name) const {
    const auto found = _contents.find(name);
    return found == _contents.end()
               ? std::nullopt
               : std::optional<Bytes>(std::in_place, found->second.begin(), found->second.end());
}

}
