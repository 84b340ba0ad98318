/*
 * Checks the configured lobby address when it is read, and the form of version texts.
 */
#include "session/configuration/NetworkingConfiguration.h"

#include <regex>

namespace Quenlow::Zimbary::Gameplay::Configuration {

std::optional<Engine::Uri> NetworkingConfiguration::LobbyUrl() const {
    const Utils::SerializedUri& address = _lobbyUrl;
    std::optional<Engine::Uri> uri = address;
    // An unset address is valid and gives none; only a relative one throws.
    if (uri && !uri->IsAbsolute())
        throw Engine::FormatError("Invalid URI: The format of the URI could not be determined.");
    return uri;
}

bool NetworkingConfiguration::IsValidVersion(const std::string& value) {
    // Accepts "1.4.0" and "1.4.0-test", but not "1.4" or "1.4.0-", as a hyphen needs text after
    // it.
    static const std::regex VERSION_REGEX(R"(^\d+\.\d+\.\d+(?:-.+)?$)");
    return std::regex_search(value, VERSION_REGEX);
}

}
