#pragma once

#include "foundation/values/SerializedValues.h"
#include "world/configuration/Settings.h"

namespace Quenlow::Zimbary::Gameplay::Configuration {

// Settings for the connections to the servers.
class NetworkingConfiguration final : public SettingsSection {
public:
    PerEnvironmentConfiguration<Utils::SerializedUri> _lobbyUrl;
    PerEnvironmentConfiguration<bool> _canConnectDirectly;
    // A version such as "1.4.0" or "1.4.0-test".
    std::string _protocolVersion;

    // The base address of the lobby service, or none. Throws FormatError if the text is no absolute address.
    std::optional<Engine::Uri> LobbyUrl() const;

    // Whether the player may type the address of a server, instead of getting one from the lobby.
    bool CanConnectDirectly() const { return _canConnectDirectly; }

    // The protocol version of the game servers that this client can connect to.
    const std::string& ProtocolVersion() const { return _protocolVersion; }

    static bool IsValidVersion(const std::string& value);
};

}
