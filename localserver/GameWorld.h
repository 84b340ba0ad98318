#pragma once

#include "localserver/Rooms.h"
#include "localserver/Shop.h"

namespace LocalServer {

class PrivateServers;

// Plays the game on a server: who is in a room, what stands there and who holds or drives it. What changes is
// told to everybody in the room, and whoever joins gets all of it. Each subject is a part of its own.
class GameWorld {
public:
    static constexpr int MainRoom = Rooms::Main;

    // Without a file for them, the players' profiles are forgotten in the end.
    explicit GameWorld(
        GameServer& server, std::filesystem::path profilesFile = {}, Shop::Clock playersClock = WallClock);

    // The server serves nobody from then on.
    ~GameWorld();

    GameWorld(const GameWorld&) = delete;
    GameWorld& operator=(const GameWorld&) = delete;

    // Whose token this is, or an empty text for nobody's. Without it, a token is the user id itself.
    void SetIdentification(std::function<std::string(const std::string& userToken)> identify);

    // Why a nickname is refused: a key of the game's texts, or an empty text.
    void SetNicknameCheck(std::function<std::string(const std::string& nickname)> check);

    // Not while the server runs its handlers on its own thread.
    LocalServer::Profiles& Profiles() { return _rooms.Profiles(); }

    // What players can buy with what they have.
    const LocalServer::Shop& Shop() const { return _shop; }

    // The servers beside the public one. For GameServer::Locked.
    LocalServer::PrivateServers& PrivateServers() const;

    // Whether an entity is in the main room.
    bool Knows(const std::string& entity);

    // What clients call a user's avatar, now or when he was there last; empty for one who never was.
    std::string EntityOf(const std::string& userId) const;

    // Where a user's logins lead from now on. Without it, that is the main room.
    void SetDestination(const std::string& userId, int room);

private:
    struct Parts;

    Rooms _rooms;
    const LocalServer::Shop _shop;
    const std::unique_ptr<Parts> _parts;
};

}
