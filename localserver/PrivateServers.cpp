#include "localserver/PrivateServers.h"

#include "localserver/Nicknames.h"
#include "protocol/entity.pb.h"
#include "protocol/privateServer.pb.h"

#include <algorithm>
#include <fmt/format.h>

namespace LocalServer {

using namespace Protocol;

namespace {

// The id of the entity that carries a server's settings.
constexpr const char* SettingsEntity = "settings";

bool Has(const std::vector<std::string>& list, const std::string& entry) {
    return std::ranges::find(list, entry) != list.end();
}

ActivatePrivateServerError ErrorOf(const std::string& refusal) {
    const std::map<std::string, ActivatePrivateServerError> errors = {{"TOO_SHORT", NAME_TOO_SHORT},
        {"TOO_LONG", NAME_TOO_LONG}, {"INVALID_CHARACTERS", NAME_INVALID_CHARACTERS},
        {"PROFANE", NAME_PROFANE}, {"ALREADY_USED", NAME_ALREADY_USED}};
    return errors.at(refusal);
}

PrivateServerSettingsState SettingsOf(const PrivateServer& server) {
    PrivateServerSettingsState settings;
    settings.set_entityid(SettingsEntity);
    settings.set_selectedtheme(server.Theme);
    return settings;
}

}

PrivateServers::PrivateServers(Rooms& rooms)
    : _rooms(rooms) {
    HandleOwners();
    HandleVisitors();
}

// --- Servers ---

PrivateServer* PrivateServers::Find(const std::string& id) const {
    const std::vector<PrivateServer*> servers = _rooms.Profiles().Servers();
    const auto found = std::ranges::find(servers, id, &PrivateServer::Id);
    return found == servers.end() ? nullptr : *found;
}

PrivateServer* PrivateServers::OwnedBy(const std::string& userId) const {
    const std::vector<PrivateServer*> servers = _rooms.Profiles().Servers();
    const auto found = std::ranges::find(servers, userId, &PrivateServer::Owner);
    return found == servers.end() ? nullptr : *found;
}

PrivateServer* PrivateServers::At(const Room& room) const {
    return Find(IdOf(room.Id));
}

const std::string& PrivateServers::IdOf(int room) const {
    const auto place = static_cast<std::size_t>(room / Rooms::RoomsPerServer);
    return place < _ids.size() ? _ids[place] : _ids.front();
}

PrivateServer& PrivateServers::Create(const std::string& owner, std::string name) {
    PrivateServer& server = _rooms.Profiles().Of(owner).Server.emplace();
    server.Id = "server-of-" + owner;
    server.Owner = owner;
    server.Name = std::move(name);
    return server;
}

void PrivateServers::SetTheme(PrivateServer& server, int theme) {
    server.Theme = theme;
    for (const Player* player : PlayersAt(server.Id))
        player->Send("pvsvrstsu", SettingsOf(server));
    _themeChanged(_rooms.At(MainRoomOf(server.Id)));
}

int PrivateServers::ThemeOf(const Room& room) const {
    if (IdOf(room.Id) == ApocalypticWorld)
        return ApocalypticTheme;
    const PrivateServer* const server = At(room);
    return server ? server->Theme : PrivateServer::DefaultTheme;
}

bool PrivateServers::IsMember(const PrivateServer& server, const std::string& userId) {
    return Has(server.Members, userId);
}

bool PrivateServers::IsInvited(const PrivateServer& server, const std::string& userId) {
    const bool isWelcome = server.IsOpen && userId != server.Owner && !Has(server.Answered, userId);
    return Has(server.Invited, userId) || isWelcome;
}

void PrivateServers::EndInvitation(PrivateServer& server, const std::string& userId) {
    std::erase(server.Invited, userId);
    if (server.IsOpen && !Has(server.Answered, userId))
        server.Answered.push_back(userId);
}

// --- Players ---

int PrivateServers::MainRoomOf(const std::string& serverId) {
    const auto place = std::ranges::find(_ids, serverId) - _ids.begin();
    if (place == std::ssize(_ids))
        _ids.push_back(serverId);
    return static_cast<int>(place) * Rooms::RoomsPerServer + Rooms::Main;
}

std::vector<Player*> PrivateServers::PlayersAt(const std::string& serverId) {
    return _rooms.PlayersOn(MainRoomOf(serverId));
}

std::string PrivateServers::RefusalOf(const std::string& userId, const std::string& serverId) {
    if (!serverId.empty() && serverId != ApocalypticWorld) {
        const PrivateServer* const server = Find(serverId);
        if (!server)
            return "ACTIVITY_NOT_FOUND";
        if (!server->IsOnline || (server->Owner != userId && !IsMember(*server, userId)))
            return "ACTIVITY_NOT_ALLOWED";
    }
    // A player who is there already needs no other slot.
    const auto others = std::ranges::count_if(
        PlayersAt(serverId), [&](const Player* player) { return player->UserId != userId; });
    return !serverId.empty() && others >= MaxPlayers ? "NO_AVAILABLE_SLOT" : "";
}

std::string PrivateServers::SetDestination(const std::string& userId, const std::string& serverId) {
    std::string refusal = RefusalOf(userId, serverId);
    if (refusal.empty())
        _rooms.SetDestination(userId, MainRoomOf(serverId));
    return refusal;
}

int PrivateServers::RoomForLogin(const std::string& userId) {
    const int room = _rooms.DestinationOf(userId);
    return RefusalOf(userId, IdOf(room)).empty() ? room : Rooms::Main;
}

bool PrivateServers::FollowHosts(const std::string& userId, int home) {
    _simulatedPlayers.insert(userId);
    std::string where;
    for (PrivateServer* server : _rooms.Profiles().Servers()) {
        if (!server->IsOpen && IsInvited(*server, userId)) {
            EndInvitation(*server, userId);
            server->Members.push_back(userId);
        }
        const bool isHostThere = std::ranges::any_of(PlayersAt(server->Id),
            [&](const Player* player) { return !_simulatedPlayers.contains(player->UserId); });
        if (isHostThere && (server->Owner == userId || IsMember(*server, userId)))
            where = server->Id;
    }
    if (where.empty() || !SetDestination(userId, where).empty())
        _rooms.SetDestination(userId, home);
    const Player* const player = _rooms.Find(userId);
    return player && Rooms::MainRoomOf(player->Room->Id) != _rooms.DestinationOf(userId);
}

// --- Events ---

void PrivateServers::HandleOwners() {
    _rooms.OnRequest<ActivatePrivateServerRequest, ActivatePrivateServerResponse>(
        "apvtsvr", [this](Player& player, const ActivatePrivateServerRequest& request,
                       ActivatePrivateServerResponse& response) {
            PrivateServer* const own = OwnedBy(player.UserId);
            const std::string& name = request.servername();
            std::string refusal = RefusalOfNickname(name);
            for (const PrivateServer* other : _rooms.Profiles().Servers()) {
                if (refusal.empty() && other != own && other->Name == name)
                    refusal = "ALREADY_USED";
            }
            if (!refusal.empty()) {
                response.set_error(ErrorOf(refusal));
                return refusal;
            }
            if (own)
                own->Name = name;
            response.set_status(own ? SUCCESS_UPDATED : SUCCESS_CREATED);
            response.set_serverid(own ? own->Id : Create(player.UserId, name).Id);
            return std::string();
        });
    _rooms.OnRequest<GetOwnPrivateServerSettingsRequest, GetOwnPrivateServerSettingsResponse>(
        "getpss", [this](Player& player, const GetOwnPrivateServerSettingsRequest& request,
                      GetOwnPrivateServerSettingsResponse& response) {
            const PrivateServer* const server = Find(request.serverid());
            if (!server || server->Owner != player.UserId) {
                response.set_status(PRIVATE_SERVER_SETTINGS_ERROR);
                response.set_error(
                    server ? PRIVATE_SERVER_SETTINGS_NOT_OWNER : PRIVATE_SERVER_SETTINGS_NOT_FOUND);
                return std::string("NOT_OWNER");
            }
            response.mutable_settings()->set_selectedtheme(server->Theme);
            return std::string();
        });
    _rooms.OnRequest<PrivateServerSettingsUpdateRequest, PrivateServerSettingsUpdateResponse>(
        "pvsvrstssu", [this](Player& player, const PrivateServerSettingsUpdateRequest& request,
                          PrivateServerSettingsUpdateResponse& response) {
            PrivateServer* const server = Find(request.serverid());
            const bool isOwner = server && server->Owner == player.UserId;
            if (!isOwner || request.selectedtheme() <= 0) {
                response.set_status(PRIVATE_SERVER_SETTINGS_ERROR);
                response.set_error(isOwner  ? PRIVATE_SERVER_SETTINGS_UNKNOWN_ERROR
                                   : server ? PRIVATE_SERVER_SETTINGS_NOT_OWNER
                                            : PRIVATE_SERVER_SETTINGS_NOT_FOUND);
                return std::string(isOwner ? "NO_THEME" : "NOT_OWNER");
            }
            SetTheme(*server, request.selectedtheme());
            return std::string();
        });
    _rooms.OnRequest<KickUserRequest, KickUserResponse>(
        "kius", [this](Player& player, const KickUserRequest& request, KickUserResponse& response) {
            const PrivateServer* const server = At(*player.Room);
            if (!server || server->Owner != player.UserId) {
                response.set_error(NOT_OWNER_ERROR);
                return std::string("NOT_OWNER");
            }
            for (const Player* other : PlayersAt(server->Id)) {
                if (other->UserId == request.useridtokick())
                    other->Connection.Disconnect();
            }
            response.set_status(KICK_USER_SUCCESS);
            return std::string();
        });
}

void PrivateServers::HandleVisitors() {
    _rooms.OnEntered([this](Player& player, Room& room) {
        if (const PrivateServer* server = At(room))
            player.Send("pvsvrstsi", SettingsOf(*server));
    });
    _rooms.OnRequest<GetPrivateServerDetailsRequest, GetPrivateServerDetailsResponse>(
        "pvtdts", [this](Player& player, const GetPrivateServerDetailsRequest&,
                      GetPrivateServerDetailsResponse& response) {
            const PrivateServer* const server = At(*player.Room);
            if (!server) {
                response.set_status(PRIVATE_SERVER_DETAILS_ERROR);
                response.set_error(PRIVATE_SERVER_DETAILS_NOT_ON_PRIVATE_SERVER);
                return std::string("NOT_ON_PRIVATE_SERVER");
            }
            response.set_serverid(server->Id);
            response.set_ownerid(server->Owner);
            return std::string();
        });
}

}
