#pragma once

#include "localserver/Rooms.h"
#include "localserver/Shop.h"

namespace LocalServer {

class PrivateServers;

// The game's rules on a server: who is in a room, what stands there, and who holds or drives it. Changes are
// sent to everybody in the room, and a player who joins gets the whole state. Each subject has its own class.
class GameWorld {
public:
    static constexpr int MainRoom = Rooms::Main;

    // Without a file, the players' profiles are not saved.
    explicit GameWorld(
        GameServer& server, std::filesystem::path profilesFile = {}, Shop::Clock playersClock = WallClock);

    // Stops the server.
    ~GameWorld();

    GameWorld(const GameWorld&) = delete;
    GameWorld& operator=(const GameWorld&) = delete;

    // The function returns the user id that a token belongs to, or an empty text. By default, the token
    // itself is the user id.
    void SetIdentification(std::function<std::string(const std::string& userToken)> identify);

    // The check returns why a nickname is refused, as a key of the game's texts, or an empty text.
    void SetNicknameCheck(std::function<std::string(const std::string& nickname)> check);

    // Not thread-safe: needs GameServer::Locked while clients are connected.
    LocalServer::Profiles& Profiles() { return _rooms.Profiles(); }

    const LocalServer::Shop& Shop() const { return _shop; }

    // The servers beside the public one. Not thread-safe: needs GameServer::Locked.
    LocalServer::PrivateServers& PrivateServers() const;

    // Whether an entity is in the main room.
    bool HasEntity(const std::string& entity);

    // The entity id of the user's avatar, now or when he was last here; empty if he has never been here.
    std::string EntityOf(const std::string& userId) const;

    // The room where simulated players are needed: that of the apocalyptic world while somebody works there,
    // or else the main room. Not thread-safe: needs GameServer::Locked.
    int RoomForSimulatedPlayers() const;

    // Sets the room that the user's logins lead to; it is the main room at first.
    void SetDestination(const std::string& userId, int room);

private:
    struct Parts;

    Rooms _rooms;
    const LocalServer::Shop _shop;
    const std::unique_ptr<Parts> _parts;
};

}
