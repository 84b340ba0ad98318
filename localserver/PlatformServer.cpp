#include "localserver/PlatformServer.h"

#include <httplib.h>
#include <nlohmann/json.hpp>

namespace LocalServer {

namespace {

constexpr int Done = 200;
constexpr int Unauthorized = 401;
constexpr int Forbidden = 403;
constexpr int NotFound = 404;
constexpr int Conflict = 409;

std::vector<std::string> PartsOf(const std::string& path) {
    std::vector<std::string> parts;
    std::istringstream stream(path.substr(1));
    for (std::string part; std::getline(stream, part, '/');)
        parts.push_back(part);
    return parts;
}

const char* StatusOf(const PrivateServer& server) {
    return server.IsOnline ? "ACTIVE" : "INACTIVE";
}

int SetOnline(PrivateServer& server, bool isOnline) {
    return std::exchange(server.IsOnline, isOnline) == isOnline ? Conflict : Done;
}

}

PlatformServer::PlatformServer(const AccountsServer& accounts, PrivateServers& servers)
    : _accounts(accounts)
    , _servers(servers)
    , _service(0, [this](const httplib::Request& request, httplib::Response& response) {
        constexpr std::string_view Bearer = "Bearer ";
        const std::string header = request.get_header_value("Authorization");
        const auto user =
            header.starts_with(Bearer) ? _accounts.UserOf(header.substr(Bearer.size())) : std::nullopt;
        Json reply = Json::object();
        try {
            response.status =
                !user ? Unauthorized
                      : _servers.World().Server().Locked([&] { return Answer(*user, request, reply); });
        } catch (const Json::exception&) {
            response.status = 400;
        }
        response.set_content(reply.dump(), "application/json");
    }) {}

int PlatformServer::Answer(const std::string& user, const httplib::Request& request, Json& reply) {
    const std::vector<std::string> parts = PartsOf(request.path);
    const auto part = [&](std::size_t place) { return place < parts.size() ? parts[place] : ""; };
    // The request without its ids: "PUT invites/SERVER/invite/USER" becomes "PUT invites/invite".
    const std::string operation =
        request.method + " " + part(0) + (parts.size() > 2 ? "/" + part(2) : std::string());
    if (operation == "POST activities" && part(1) == "searchByUser") {
        reply["activities"] = OwnedBy(Json::parse(request.body).at("userNickname"));
        return Done;
    }
    const bool isForOwner = part(0) == "servers" || part(0) == "activities" || part(2) == "invite";
    if (!isForOwner)
        return AnswerMember(user, operation, part(1), reply);
    PrivateServer* const server = _servers.Find(part(1));
    if (!server)
        return NotFound;
    return server->Owner == user ? AnswerOwner(operation, *server, part(3), reply) : Forbidden;
}

int PlatformServer::AnswerMember(
    const std::string& user, const std::string& request, const std::string& serverId, Json& reply) {
    if (serverId.empty()) {
        if (request != "GET memberships" && request != "GET invites")
            return NotFound;
        reply["servers"] = ServersWith(
            user, request == "GET invites" ? &PrivateServers::IsInvited : &PrivateServers::IsMember);
        return Done;
    }
    PrivateServer* const server = _servers.Find(serverId);
    if (!server)
        return NotFound;
    if (request == "DELETE memberships")
        return std::erase(server->Members, user) > 0 ? Done : NotFound;
    const bool accepts = request == "PUT invites/accept";
    if ((!accepts && request != "PUT invites/refuse") || !PrivateServers::IsInvited(*server, user))
        return NotFound;
    PrivateServers::EndInvitation(*server, user);
    if (accepts)
        server->Members.push_back(user);
    return Done;
}

int PlatformServer::AnswerOwner(
    const std::string& request, PrivateServer& server, const std::string& other, Json& reply) {
    if (request == "POST activities/activate" || request == "POST activities/deactivate")
        return SetOnline(server, request == "POST activities/activate");
    if (request == "GET servers/members") {
        reply["members"] = PeopleOf(server.Members);
        return Done;
    }
    if (request == "GET servers/invites") {
        reply["invites"] = PeopleOf(server.Invited);
        return Done;
    }
    if (request == "DELETE servers/members")
        return std::erase(server.Members, other) > 0 ? Done : NotFound;
    if (request == "DELETE servers/invites")
        return std::erase(server.Invited, other) > 0 ? Done : NotFound;
    if (request != "PUT invites/invite" || !_servers.World().Profiles().Knows(other))
        return NotFound;
    if (other == server.Owner || PrivateServers::IsMember(server, other) ||
        PrivateServers::IsInvited(server, other))
        return Conflict;
    server.Invited.push_back(other);
    return Done;
}

std::string PlatformServer::NameOf(const std::string& user) const {
    const auto& shown = _servers.World().Profiles().Of(user).Public;
    return shown ? shown->nickname() : "";
}

PlatformServer::Json PlatformServer::PeopleOf(const std::vector<std::string>& users) const {
    Json people = Json::array();
    for (const std::string& user : users)
        people.push_back({{"userId", user}, {"userNickname", NameOf(user)},
            {"status", _servers.World().Find(user) ? "ONLINE" : "OFFLINE"}});
    return people;
}

PlatformServer::Json PlatformServer::ServersWith(
    const std::string& user, bool (*isIn)(const PrivateServer&, const std::string&)) const {
    Json servers = Json::array();
    for (const PrivateServer* server : _servers.World().Profiles().Servers()) {
        if (isIn(*server, user))
            servers.push_back(
                {{"serverId", server->Id}, {"serverName", server->Name}, {"ownerId", server->Owner},
                    {"ownerNickname", NameOf(server->Owner)}, {"serverStatus", StatusOf(*server)},
                    {"ccu", _servers.PlayersOn(server->Id)}, {"maxOccupation", PrivateServers::MaxPlayers}});
    }
    return servers;
}

PlatformServer::Json PlatformServer::OwnedBy(const std::string& name) const {
    Json servers = Json::array();
    const std::string owner = _servers.World().Profiles().FindByName(name);
    if (const PrivateServer* server = owner.empty() ? nullptr : _servers.OwnedBy(owner))
        servers.push_back({{"id", server->Id}, {"userId", owner}, {"userNickname", name},
            {"status", StatusOf(*server)}, {"name", server->Name}, {"ccu", _servers.PlayersOn(server->Id)}});
    return servers;
}

}
