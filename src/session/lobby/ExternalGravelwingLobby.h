#pragma once

#include "engine/values/Uri.h"
#include "session/lobby/ILobby.h"
#include "session/lobby/LobbyRecords.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

namespace GravelwingLobby {

// Speaks with the lobby service. The player's token travels in the requests, so none of them is logged.
class GravelwingLobbyAPI {
public:
    // Of the address only scheme, host and port count. Throws ArgumentError if it lacks them.
    GravelwingLobbyAPI(const std::optional<Engine::Uri>& lobbyUri, int timeoutSeconds);

    // Fails with the reply's own words where the service answers with an error status.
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

// Asks the lobby service.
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
