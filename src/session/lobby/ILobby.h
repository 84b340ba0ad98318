#pragma once

#include "net/server/IServer.h"
#include "session/connection/UserSession.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

// Finds a game server that has room for the player. A service.
class ILobby {
public:
    virtual ~ILobby() = default;

    // Gives a server to connect to. A suffix selects the servers of a test build. Without the id of a private
    // server, it is a public one.
    virtual Engine::Task<Engine::Ref<Server::IServer>> Allocate(Engine::Ref<UserSession> session,
        std::optional<std::string> protocolSuffix, std::optional<std::string> privateServerId) = 0;
};

}
