/*
 * Treats blank text as an unset URL, both when converting it to an optional and when checking it.
 */
#include "foundation/values/SerializedValues.h"

#include "engine/values/Text.h"

namespace Quenlow::Zimbary::Gameplay::Utils {

SerializedUri::operator std::optional<Engine::Uri>() const {
    return Engine::IsBlank(_value) ? std::nullopt : std::optional(Engine::Uri(_value));
}

bool SerializedUri::ValidateUri(std::string_view text) {
    return Engine::IsBlank(text) || Engine::Uri::TryParse(text);
}

}
