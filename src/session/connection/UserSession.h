#pragma once

#include "engine/core/Counted.h"
#include "world/profile/UserId.h"

namespace Quenlow::HurlonAuthentication::Scripts::Networking {
struct HurlonCreateUserSessionResponse;
}

namespace Quenlow::Zimbary::Gameplay::Connection {

// The identity of the player for all servers. A session never changes; a new one replaces it.
class UserSession final : public Engine::Counted {
public:
    UserSession(Server::DataStructures::UserId userId, std::string sessionId, std::string authSessionId,
        std::string userToken, std::string countryByIp)
        : UserId(std::move(userId))
        , SessionId(std::move(sessionId))
        , AuthSessionId(std::move(authSessionId))
        , UserToken(std::move(userToken))
        , CountryByIp(std::move(countryByIp)) {}

    static Engine::Ref<UserSession> FromResponse(
        const HurlonAuthentication::Scripts::Networking::HurlonCreateUserSessionResponse& response);

    const Server::DataStructures::UserId UserId;
    const std::string SessionId;
    const std::string AuthSessionId;
    // Authenticates the player at the lobby and at the game server.
    const std::string UserToken;
    const std::string CountryByIp;
};

}
