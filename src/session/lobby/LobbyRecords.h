#pragma once

#include "engine/values/Json.h"

#include <variant>

// The JSON records of requests to the lobby service and of its replies.
namespace Quenlow::Zimbary::Gameplay::Connection::GravelwingLobby {

namespace LobbyRequest {

// A request for a public server. The lobby itself chooses the room.
struct StandardLobbyRequest {
    std::string userToken;
    std::string gameServerProtocolVersion;
    bool isPrivate = false;
    std::string userId;
    std::string roomId;

    using Fields =
        Engine::JsonFields<&StandardLobbyRequest::userToken, &StandardLobbyRequest::gameServerProtocolVersion,
            &StandardLobbyRequest::isPrivate, &StandardLobbyRequest::userId, &StandardLobbyRequest::roomId>;
};

struct PrivateServerLobbyRequest {
    std::string userToken;
    std::string gameServerProtocolVersion;
    std::string destinationActivityId;

    using Fields = Engine::JsonFields<&PrivateServerLobbyRequest::userToken,
        &PrivateServerLobbyRequest::gameServerProtocolVersion,
        &PrivateServerLobbyRequest::destinationActivityId>;
};

using ALobbyRequest = std::variant<StandardLobbyRequest, PrivateServerLobbyRequest>;

}

struct LobbyResponse {
    bool successful = false;
    // A code such as "NO_AVAILABLE_SLOT".
    std::string failureReason;
    std::string failureDescription;
    std::string gameServerId;
    std::string gameServerAddress;
    int gameServerPort = 0;
    // 0 if the server has none.
    int gameServerUdpPort = 0;
    std::string gameServerEngine;
    std::optional<std::string> gameServerType;
    // None if the server has no owner, which is different from an owner with an empty id.
    std::optional<std::string> gameServerOwnerId;

    using Fields = Engine::JsonFields<&LobbyResponse::successful, &LobbyResponse::failureReason,
        &LobbyResponse::failureDescription, &LobbyResponse::gameServerId, &LobbyResponse::gameServerAddress,
        &LobbyResponse::gameServerPort, &LobbyResponse::gameServerUdpPort, &LobbyResponse::gameServerEngine,
        &LobbyResponse::gameServerType, &LobbyResponse::gameServerOwnerId>;
};

}
