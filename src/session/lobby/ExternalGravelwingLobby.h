#pragma once

#include "engine/values/Uri.h"
#include "session/lobby/ILobby.h"
#include "session/lobby/LobbyRecords.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

namespace GravelwingLobby {

// Sends requests to the lobby service. They contain the player's token, so they are not logged.
class GravelwingLobbyAPI {
public:
    // Only scheme, host and port of the address are used. Throws ArgumentError if it is missing or not
    // absolute.
    GravelwingLobbyAPI(const std::optional<Engine::Uri>& lobbyUri, int timeoutSeconds);

    // If the service answers with an error status, the message of the IoError contains the reply.
    Engine::Task<LobbyResponse> Allocate(const LobbyRequest::ALobbyRequest& request) const;

private:
    const std::string _allocationEndpoint;
    const int _timeoutSeconds;
};

class LobbyRequestFactory {
public:
    LobbyRequestFactory() = delete;

    static LobbyRequest::ALobbyRequest BuildRequest(const UserSession& session,
        const std::optional<std::string>& privateServerId, std::string protocolVersion);
};

}

// Gets a game server from the lobby service.
class ExternalGravelwingLobby final : public Engine::Counted, public ILobby {
public:
    ExternalGravelwingLobby(const std::optional<Engine::Uri>& lobbyUri, int timeoutSeconds)
        : _lobbyAPI(lobbyUri, timeoutSeconds) {}

    // Fails with PlayerAllocationException if the lobby refuses.
    Engine::Task<Engine::Ref<Server::IServer>> Allocate(Engine::Ref<UserSession> session,
        std::optional<std::string> protocolSuffix, std::optional<std::string> privateServerId) override;

private:
    const GravelwingLobby::GravelwingLobbyAPI _lobbyAPI;
};

}
