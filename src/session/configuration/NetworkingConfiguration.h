#pragma once

#include "foundation/values/SerializedValues.h"
#include "world/configuration/Settings.h"

namespace Quenlow::Zimbary::Gameplay::Configuration {

// How the game reaches its servers.
class NetworkingConfiguration final : public SettingsSection {
public:
    PerEnvironmentConfiguration<Utils::SerializedUri> _lobbyUrl;
    PerEnvironmentConfiguration<bool> _canConnectDirectly;
    // As in "1.4.0" or "1.4.0-test".
    std::string _protocolVersion;

    // The base address of the lobby service, or none. Throws FormatError if the text is no absolute address.
    std::optional<Engine::Uri> LobbyUrl() const;

    // Whether a server's address that the player has typed may take the lobby's place.
    bool CanConnectDirectly() const { return _canConnectDirectly; }

    // Of the game servers that this client understands.
    const std::string& ProtocolVersion() const { return _protocolVersion; }

    static bool IsValidVersion(const std::string& value);
};

}
