#pragma once

#include "net/server/IServer.h"
#include "session/connection/UserSession.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

// Knows which game server has room for the player. A service.
class ILobby {
public:
    virtual ~ILobby() = default;

    // Gives a server to connect to. A suffix asks for the servers of a test build; without a private server's
    // id it is a public one.
    virtual Engine::Task<Engine::Ref<Server::IServer>> Allocate(Engine::Ref<UserSession> session,
        std::optional<std::string> protocolSuffix, std::optional<std::string> privateServerId) = 0;
};

}
