/*
 * Asks the lobby service for a game server by one POST request and turns the reply into a server
 * object. The protocol version and the session go into a request record, which is sent as JSON.
 * Failures come in two stages: a failed exchange or empty reply throws while the reply is read,
 * and a readable reply that refuses the player throws afterwards.
 */
#include "session/lobby/ExternalGravelwingLobby.h"

#include "engine/device/Http.h"
#include "engine/values/Text.h"
#include "net/server/GravelwingServer.h"
#include "session/configuration/NetworkingConfiguration.h"
#include "session/lobby/PlayerAllocationException.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

using namespace Engine;

namespace GravelwingLobby {

namespace {

// Runs in the constructor's initializer list, so an unusable address fails there and not at the
// first request. The path is replaced, not extended.
std::string EndpointOf(const std::optional<Uri>& lobbyUri) {
    if (!lobbyUri || !lobbyUri->IsAbsolute() || lobbyUri->Host().empty())
        throw ArgumentError("lobbyUri", "The lobby needs an absolute address.");
    return lobbyUri->WithPath("/lobby/allocation").ToString();
}

// Takes the reference by value, so that the request stays alive in the coroutine while it waits.
Task<LobbyResponse> Exchange(Ref<WebRequest> request) {
    co_await request->Send();
    if (request->Result() != WebResult::Success)
        throw IoError(request->Error() + " " + request->Text());
    const std::optional<LobbyResponse> response = FromJson<LobbyResponse>(request->Text());
    if (!response)
        throw FormatError("The lobby's reply is empty.");
    co_return *response;
}

}

GravelwingLobbyAPI::GravelwingLobbyAPI(const std::optional<Uri>& lobbyUri, int timeoutSeconds)
    : _allocationEndpoint(EndpointOf(lobbyUri))
    , _timeoutSeconds(timeoutSeconds) {}

Task<LobbyResponse> GravelwingLobbyAPI::Allocate(const LobbyRequest::ALobbyRequest& request) const {
    const auto exchange = Make<WebRequest>("POST", _allocationEndpoint);
    // The visit serializes the record that the variant holds, so the JSON has the fields of that
    // kind of request.
    exchange->SetBody(std::visit([](const auto& record) { return ToJson(record); }, request));
    exchange->SetHeader("Content-Type", "application/json");
    exchange->SetTimeout(_timeoutSeconds);
    // The body contains the player's token; following a redirect could send it to another host.
    exchange->SetFollowsRedirects(false);
    return Exchange(exchange);
}

LobbyRequest::ALobbyRequest LobbyRequestFactory::BuildRequest(const UserSession& session,
    const std::optional<std::string>& privateServerId, std::string protocolVersion) {
    // The presence of an ID decides, so an empty text also makes a private server request.
    if (privateServerId)
        return LobbyRequest::PrivateServerLobbyRequest{
            session.UserToken, std::move(protocolVersion), *privateServerId};
    LobbyRequest::StandardLobbyRequest request;
    request.userToken = session.UserToken;
    request.gameServerProtocolVersion = std::move(protocolVersion);
    return request;
}

}

Task<Ref<Server::IServer>> ExternalGravelwingLobby::Allocate(Ref<UserSession> session,
    std::optional<std::string> protocolSuffix, std::optional<std::string> privateServerId) {
    std::string version =
        Configuration::Settings::Get<Configuration::NetworkingConfiguration>()->ProtocolVersion();
    // Version "8" with suffix "PR12" gives "8-PR12"; a blank suffix adds no dash.
    if (protocolSuffix && !IsBlank(*protocolSuffix))
        version += "-" + *protocolSuffix;
    const GravelwingLobby::LobbyResponse response = co_await _lobbyAPI.Allocate(
        GravelwingLobby::LobbyRequestFactory::BuildRequest(*session, privateServerId, version));
    // Must come before the server fields are used, since a refusal need not name a server.
    if (!response.successful)
        throw PlayerAllocationException(response);
    co_return Make<Server::Gravelwing::GravelwingServer>(response.gameServerAddress, response.gameServerPort,
        response.gameServerUdpPort, response.gameServerType, response.gameServerOwnerId);
}

}
