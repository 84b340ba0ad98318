#pragma once

#include "localserver/GameServer.h"
#include "localserver/Profiles.h"
#include "localserver/Shop.h"
#include "protocol/activity.pb.h"
#include "protocol/chat.pb.h"
#include "protocol/entity.pb.h"
#include "protocol/gestures.pb.h"
#include "protocol/login.pb.h"

#include <set>

namespace LocalServer {

// Something in a room, as everybody there knows it. What it isn't, it has no value for.
struct WorldEntity {
    std::optional<int> Item;
    // The user id of whoever brought it; it goes with him.
    std::string Owner;
    std::optional<int> Mode;
    std::optional<int> Color;
    std::optional<bool> IsLocked;
    std::optional<int> Audio;
    std::optional<int> Wish;
    std::string Pose;
};

// Plays the game on a server: who is in a room, what stands there and who holds or drives it. What changes is
// told to everybody in the room, and whoever joins gets all of it.
class GameWorld {
public:
    static constexpr int MainRoom = 1;

    // Without a file for them, the players' profiles are forgotten in the end.
    explicit GameWorld(
        GameServer& server, std::filesystem::path profilesFile = {}, Shop::Clock playersClock = WallClock);

    // The server serves nobody from then on.
    ~GameWorld() { _server.Stop(); }

    GameWorld(const GameWorld&) = delete;
    GameWorld& operator=(const GameWorld&) = delete;

    // Whose token this is, or an empty text for nobody's. Without it, a token is the user id itself.
    void SetIdentification(std::function<std::string(const std::string& userToken)> identify);

    // Why a nickname is refused: a key of the game's texts, or an empty text.
    void SetNicknameCheck(std::function<std::string(const std::string& nickname)> check);

    // What everybody's friends get who want to visit him: this server.
    void SetAddress(std::string address) { _address = std::move(address); }

    // Not while the server runs its handlers on its own thread.
    LocalServer::Profiles& Profiles() { return _profiles; }

    // What players can buy with what they have.
    const LocalServer::Shop& Shop() const { return _shop; }

    // Whether an entity is in the main room.
    bool Knows(const std::string& entity);

    // What clients call a user's avatar, now or when he was there last; empty for one who never was.
    std::string EntityOf(const std::string& userId) const;

private:
    struct Player {
        std::string UserId;
        // Of the avatar.
        std::string Entity;
        int Room = 0;
        int Gesture = 0;
        double Health = 100;
        std::string Pose;
    };

    struct Room {
        std::map<std::string, WorldEntity> Entities;
        // Who or what is where, by slot.
        std::map<std::string, std::string> Slots;
        // Position records since the last tick.
        std::string Moved;
    };

    // --- Telling ---

    template <class Message>
    void Tell(int room, std::string_view key, const Message& message) {
        _server.SendToRoom(room, Wire::RoomEvent(key, message.SerializeAsString()));
    }

    void TellSlot(int room, const std::string& slot, const std::string& occupant, bool isOccupied);
    void TellDestroyed(int room, const std::string& entity);

    // Handles a room event of somebody who has logged in.
    template <class Message>
    void On(std::string key, std::function<void(Player&, Room&, const Message&)> handle);

    // Answers a room request; the function gives why it refuses, or an empty text.
    template <class Request, class Response>
    void OnRequest(std::string key, std::function<std::string(Player&, const Request&, Response&)> answer);

    // The same for what leads into a room: the function gives which, or none if it refuses.
    template <class Request, class Response>
    void OnEntering(
        std::string key, std::function<std::optional<int>(User&, const Request&, Response&)> answer);

    void HandleAccounts();
    void HandleFriends();
    void HandleAvatars();
    void HandleMovement();
    void HandleThings();
    void HandleProperty();
    void HandlePurchases();

    // --- Players ---

    void Leave(User& user, int room);
    void SendState(User& user, const Player& player);
    void Announce(const Player& player);
    Protocol::UpdateAvatarResponse AvatarOf(const Player& player);
    Protocol::AvatarJoinedResponse JoinedOf(const Player& player, int roomUserId);
    Player* FindPlayer(const std::string& userId, int* roomUserId = nullptr);
    Protocol::FriendData FriendDataOf(const std::string& user, const std::string& other);
    void SetFriendship(const std::string& user, const std::string& other, Protocol::FriendshipStatus status);

    // --- Things ---

    std::string NewEntity(Room& room, int roomId, int item, const std::string& owner);
    // Frees the slot that it takes, and forgets its own ones.
    void Destroy(Room& room, int roomId, const std::string& entity);
    void FreeSlotOf(Room& room, int roomId, const std::string& occupant);
    // The house or vehicle of this kind that a player has, or an empty text.
    std::string PropertyOf(const Room& room, const std::string& userId, int kind) const;
    bool Owns(const Room& room, const Player& player, const std::string& entity) const;

    GameServer& _server;
    std::string _address = "127.0.0.1";
    std::function<std::string(const std::string&)> _identify = [](const std::string& token) { return token; };
    std::function<std::string(const std::string&)> _checkNickname = [](const std::string&) { return ""; };
    LocalServer::Profiles _profiles;
    const LocalServer::Shop _shop;
    std::map<int, Player> _players;
    std::map<int, Room> _rooms;
    int _entitiesSoFar = 0;
};

}
