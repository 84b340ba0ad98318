#pragma once

#include "localserver/AccountsServer.h"

namespace LocalServer {

class PrivateServers;

// Where a game server is reached.
struct GameAddress {
    std::string Host = "127.0.0.1";
    int TcpPort = 0;
    int UdpPort = 0;
};

// The lobby service for the players on this machine: tells those whom the accounts server knows where the
// game server is.
class LobbyServer {
public:
    // What it is given must outlive it. Clients must speak exactly this version of the game server's
    // protocol. Without the others, there is only the public server.
    LobbyServer(const AccountsServer& accounts, std::string protocolVersion, GameAddress gameServer,
        PrivateServers* others = nullptr);

    // Without a slash at its end.
    std::string Url() const { return _service.Url(); }

private:
    using Json = nlohmann::json;

    void Answer(const httplib::Request& request, httplib::Response& response) const;
    Json Allocate(const Json& request) const;

    const AccountsServer& _accounts;
    const std::string _protocolVersion;
    const GameAddress _gameServer;
    PrivateServers* const _others;
    // Ends first.
    const HttpService _service;
};

}
