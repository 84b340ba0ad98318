#include "localserver/LobbyServer.h"

#include <httplib.h>
#include <nlohmann/json.hpp>

namespace LocalServer {

using Json = nlohmann::json;

namespace {

Json Refuse(const char* reason, const std::string& description) {
    return {{"successful", false}, {"failureReason", reason}, {"failureDescription", description}};
}

}

LobbyServer::LobbyServer(
    const AccountsServer& accounts, std::string protocolVersion, GameAddress gameServer, int port)
    : _accounts(accounts)
    , _protocolVersion(std::move(protocolVersion))
    , _gameServer(std::move(gameServer))
    , _service(port, [this](const auto& request, auto& response) { Answer(request, response); }) {}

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
    if (!_accounts.UserOf(request.at("userToken")))
        return Refuse("AUTHENTICATION_FAILURE", "The user token is not valid");
    if (request.at("gameServerProtocolVersion") != _protocolVersion)
        return Refuse("GAME_SERVER_PROTOCOL_VERSION_MISMATCH", "The servers speak " + _protocolVersion);
    if (request.contains("destinationActivityId"))
        return Refuse("ACTIVITY_NOT_FOUND", "There is no such private server");
    return {{"successful", true}, {"gameServerId", "local"}, {"gameServerAddress", _gameServer.Host},
        {"gameServerPort", _gameServer.TcpPort}, {"gameServerUdpPort", _gameServer.UdpPort}};
}

}
