#pragma once

#include "localserver/AccountsServer.h"

namespace LocalServer {

class PrivateServers;

// The address of a game server.
struct GameAddress {
    std::string Host = "127.0.0.1";
    int TcpPort = 0;
    int UdpPort = 0;
};

// The lobby service for the players on this machine: gives signed-in players the address of the game server.
class LobbyServer {
public:
    // The accounts server and the private servers must outlive this one. Clients must use exactly this
    // version of the game server's protocol. Without private servers, there is only the public one.
    LobbyServer(const AccountsServer& accounts, std::string protocolVersion, GameAddress gameServer,
        PrivateServers* privateServers = nullptr);

    // The server's address, without a slash at its end.
    std::string Url() const { return _service.Url(); }

private:
    using Json = nlohmann::json;

    void Answer(const httplib::Request& request, httplib::Response& response) const;
    Json Allocate(const Json& request) const;

    const AccountsServer& _accounts;
    const std::string _protocolVersion;
    const GameAddress _gameServer;
    PrivateServers* const _privateServers;
    // Declared last, so that it stops before anything that its handler uses is destroyed.
    const HttpService _service;
};

}
