#include "session/connection/UserSession.h"

#include "session/accounts/HurlonRecords.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

using namespace Engine;

Ref<UserSession> UserSession::FromResponse(
    const HurlonAuthentication::Scripts::Networking::HurlonCreateUserSessionResponse& response) {
    return Make<UserSession>(Server::DataStructures::UserId(response.userId), response.sessionId,
        response.authSessionId, response.userToken, response.countryByIp);
}

}
