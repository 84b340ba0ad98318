#pragma once

#include "localserver/AccountsServer.h"
#include "localserver/PrivateServers.h"

namespace LocalServer {

// The two platform services for private servers, in one: memberships with invitations, and the list of
// servers.
class PlatformServer {
public:
    // The accounts and the servers must outlive this object.
    PlatformServer(const AccountsServer& accounts, PrivateServers& servers);

    // The server's address, without a slash at its end.
    std::string Url() const { return _service.Url(); }

private:
    using Json = nlohmann::json;

    // Fills in the reply to any request and returns its HTTP status. The caller holds the game server's lock.
    int Answer(const std::string& user, const httplib::Request& request, Json& reply);
    // The part of Answer for what anybody may ask of a server.
    int AnswerMember(
        const std::string& user, const std::string& request, const std::string& serverId, Json& reply);
    // The part of Answer for what only the server's owner may ask.
    int AnswerOwner(const std::string& request, PrivateServer& server, const std::string& other, Json& reply);

    // The user's nickname with its number, as others see it.
    std::string NameOf(const std::string& user) const;
    Json PeopleOf(const std::vector<std::string>& users) const;
    // The servers for which isIn(server, user) is true.
    Json ServersWith(const std::string& user, bool (*isIn)(const PrivateServer&, const std::string&)) const;
    Json OwnedBy(const std::string& name) const;

    const AccountsServer& _accounts;
    PrivateServers& _servers;
    // Declared last, so that it stops before anything that its handler uses is destroyed.
    const HttpService _service;
};

}
