#include "localserver/Rooms.h"

#include "protocol/privateProfile.pb.h"

#include <algorithm>
#include <ranges>

namespace LocalServer {

Player::Player(User& connection, std::string userId)
    : Connection(connection)
    , UserId(std::move(userId))
    , Entity(std::to_string(connection.Id)) {}

Rooms::Rooms(GameServer& server, std::filesystem::path profilesFile)
    : _server(server)
    , _profiles(std::move(profilesFile)) {
    _server.SetLeaveHandler([this](User& connection, int room) { Leave(connection, room); });
    _server.OnTick([this] {
        for (auto& [id, room] : _rooms)
            room.SendMoves();
        _profiles.Save();
    });
}

Room& Rooms::At(int id) {
    return _rooms.try_emplace(id, _server, id, _createdSoFar).first->second;
}

std::vector<Player*> Rooms::PlayersIn(const Room& room) {
    std::vector<Player*> found;
    for (auto& [id, player] : _players) {
        if (player.Room == &room)
            found.push_back(&player);
    }
    return found;
}

std::vector<Player*> Rooms::PlayersOn(int mainRoom) {
    std::vector<Player*> found;
    for (auto& [id, player] : _players) {
        if (player.Room && MainRoomOf(player.Room->Id) == mainRoom)
            found.push_back(&player);
    }
    return found;
}

Player* Rooms::PlayerOf(const User& connection) {
    const auto found = _players.find(connection.Id);
    return found == _players.end() ? nullptr : &found->second;
}

Player* Rooms::Find(const std::string& userId) {
    const auto found = std::ranges::find_if(
        _players, [&](const auto& entry) { return entry.second.Room && entry.second.UserId == userId; });
    return found == _players.end() ? nullptr : &found->second;
}

std::string Rooms::EntityOf(const std::string& userId) const {
    std::string entity;
    for (const auto& [id, player] : _players) {
        if (player.UserId == userId)
            entity = player.Entity;
    }
    return entity;
}

int Rooms::DestinationOf(const std::string& userId) const {
    const auto found = _destinations.find(userId);
    return found == _destinations.end() ? Main : found->second;
}

void Rooms::SendProfile(const Player& player) {
    Protocol::InitialPrivateProfile own;
    *own.mutable_private_()->mutable_inventory() = _profiles.Of(player.UserId).Inventory();
    player.Send("pp", own);
}

Player& Rooms::LogIn(User& connection, const std::string& userId) {
    _server.Leave(connection);
    _players.erase(connection.Id);
    for (auto& [id, other] : _players) {
        if (other.UserId == userId && other.Connection.IsConnected()) {
            _server.Leave(other.Connection);
            other.Connection.Disconnect();
        }
    }
    return _players.try_emplace(connection.Id, connection, userId).first->second;
}

void Rooms::Enter(Player& player, int room, const std::function<void()>& answer) {
    player.Next = &At(room);
    _server.Join(player.Connection, room);
    player.Room = std::exchange(player.Next, nullptr);
    answer();
    for (const auto& handler : _entered)
        handler(player, *player.Room);
}

void Rooms::Leave(User& connection, int room) {
    Player* const player = PlayerOf(connection);
    if (!player)
        return;
    player->Room = nullptr;
    Room& left = At(room);
    left.SendMoves();
    for (const auto& handler : _left | std::views::reverse)
        handler(*player, left);
}

}
