#pragma once

#include "localserver/AccountsServer.h"
#include "localserver/PrivateServers.h"

namespace LocalServer {

// The two services for private servers in one, for the players on this machine: who is a member or invited,
// and which servers there are.
class PlatformServer {
public:
    // Both must outlive this one.
    PlatformServer(const AccountsServer& accounts, PrivateServers& servers);

    // Without a slash at its end.
    std::string Url() const { return _service.Url(); }

private:
    using Json = nlohmann::json;

    // These give the status of the reply, and fill it in. They hold the game server's lock.
    int Answer(const std::string& user, const httplib::Request& request, Json& reply);
    int AnswerMember(
        const std::string& user, const std::string& request, const std::string& server, Json& reply);
    int AnswerOwner(const std::string& request, PrivateServer& server, const std::string& other, Json& reply);

    // What others see of a user: his nickname with its number.
    std::string NameOf(const std::string& user) const;
    Json PeopleOf(const std::vector<std::string>& users) const;
    // The servers where the user is one of those.
    Json ServersWith(const std::string& user, bool (*isIn)(const PrivateServer&, const std::string&)) const;
    Json OwnedBy(const std::string& name) const;

    const AccountsServer& _accounts;
    PrivateServers& _servers;
    // Ends first.
    const HttpService _service;
};

}
