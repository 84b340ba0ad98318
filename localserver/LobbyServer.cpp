#include "localserver/LobbyServer.h"

#include "localserver/PrivateServers.h"

#include <httplib.h>
#include <nlohmann/json.hpp>

namespace LocalServer {

using Json = nlohmann::json;

namespace {

Json Refuse(const std::string& reason, const std::string& description) {
    return {{"successful", false}, {"failureReason", reason}, {"failureDescription", description}};
}

}

LobbyServer::LobbyServer(const AccountsServer& accounts, std::string protocolVersion, GameAddress gameServer,
    PrivateServers* privateServers)
    : _accounts(accounts)
    , _protocolVersion(std::move(protocolVersion))
    , _gameServer(std::move(gameServer))
    , _privateServers(privateServers)
    , _service(0, [this](const auto& request, auto& response) { Answer(request, response); }) {}

void LobbyServer::Answer(const httplib::Request& request, httplib::Response& response) const {
    if (request.method != "POST" || request.path != "/lobby/allocation") {
        response.status = 404;
        return;
    }
    Json reply;
    try {
        reply = Allocate(Json::parse(request.body));
    } catch (const Json::exception&) {
        response.status = 400;
        reply = Refuse("BAD_REQUEST", "The request cannot be read");
    }
    response.set_content(reply.dump(), "application/json");
}

Json LobbyServer::Allocate(const Json& request) const {
    const std::optional<std::string> user = _accounts.UserOf(request.at("userToken"));
    if (!user)
        return Refuse("AUTHENTICATION_FAILURE", "The user token is not valid");
    if (request.at("gameServerProtocolVersion") != _protocolVersion)
        return Refuse("GAME_SERVER_PROTOCOL_VERSION_MISMATCH", "The servers speak " + _protocolVersion);
    Json reply = {{"successful", true}, {"gameServerId", "local"}, {"gameServerAddress", _gameServer.Host},
        {"gameServerPort", _gameServer.TcpPort}, {"gameServerUdpPort", _gameServer.UdpPort}};
    const std::string destination = request.value("destinationActivityId", "");
    if (!destination.empty())
        reply["gameServerType"] = "activity";
    if (!_privateServers)
        return destination.empty() ? reply : Refuse("ACTIVITY_NOT_FOUND", "There is no such server");
    return _privateServers->World().Server().Locked([&] {
        if (const std::string refusal = _privateServers->SetDestination(*user, destination); !refusal.empty())
            return Refuse(refusal, "The server does not let the player in");
        if (const PrivateServer* server = _privateServers->Find(destination))
            reply["gameServerOwnerId"] = server->Owner;
        return reply;
    });
}

}
