/*
 * Adapts the JSON library for the record templates by turning its parse errors into FormatError.
 */
#include "engine/values/Json.h"

#include "engine/values/Format.h"

namespace Engine::Detail {

void ThrowWrongJsonType() {
    throw FormatError("A value of the JSON text does not fit its field.");
}

nlohmann::json ParseJson(std::string_view text) {
    try {
        return nlohmann::json::parse(text);
    } catch (const nlohmann::json::parse_error& error) {
        throw FormatError(Format("The text is no JSON: error at byte {0}.", error.byte));
    } catch (const nlohmann::json::exception&) {
        throw FormatError("The text is no JSON: a number is too large.");
    }
}

std::string JsonText(const nlohmann::ordered_json& json) {
    // Writes everything on one line; bytes that are not valid UTF-8 are replaced, where the
    // default would throw.
    return json.dump(-1, ' ', false, nlohmann::ordered_json::error_handler_t::replace);
}

}
