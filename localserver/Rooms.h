#pragma once

#include "localserver/Profiles.h"
#include "localserver/Room.h"

namespace LocalServer {

// A player who has logged in.
struct Player {
    Player(User& connection, std::string userId);

    // Sends an event to this player alone.
    void Send(std::string_view key, std::string_view payload) const {
        Connection.Send(Wire::RoomEvent(key, payload));
    }

    void Send(std::string_view key, const google::protobuf::MessageLite& message) const {
        Send(key, message.SerializeAsString());
    }

    User& Connection;
    const std::string UserId;
    // The avatar's entity id. It is the connection's number as text, and clients rely on that.
    const std::string Entity;
    // The room that he is in, or null.
    LocalServer::Room* Room = nullptr;
    // The room that he is about to enter while he leaves the current one. Both may be the same.
    LocalServer::Room* Next = nullptr;
    int Gesture = 0;
    double Health = 100;
    std::string Pose;
};

// All rooms and players. Each part of the game's world registers here which events it handles, and what it
// does when a player enters or leaves a room. All handlers run on the game server's thread, one at a time.
// Other threads must use GameServer::Locked.
class Rooms {
public:
    // The room that logins lead to by default.
    static constexpr int Main = 1;
    // Each game server has this many room numbers. The first one is its main room.
    static constexpr int RoomsPerServer = 100;

    // A copy of the main room. Logins lead there only if the user's destination is set to it.
    static constexpr int OtherSquare = 99 * RoomsPerServer + Main;

    // The main room of the server that a room belongs to. Private servers and activities have the same rooms
    // as the public server.
    static constexpr int MainRoomOf(int room) { return room / RoomsPerServer * RoomsPerServer + Main; }

    // The server must outlive the rooms, and must have stopped before they are destroyed.
    Rooms(GameServer& server, std::filesystem::path profilesFile);

    Rooms(const Rooms&) = delete;
    Rooms& operator=(const Rooms&) = delete;

    GameServer& Server() const { return _server; }

    // The stored profiles of all accounts.
    LocalServer::Profiles& Profiles() { return _profiles; }

    // --- Handlers ---

    // Sets the handler for an event from a player who is in a room. For the message type std::string_view, it
    // gets the payload as it is.
    template <class Message>
    void On(std::string key, std::function<void(Player&, Room&, const Message&)> handle);

    // Answers a request from a player in a room. The function returns why it refuses, or an empty text.
    template <class Request, class Response>
    void OnRequest(std::string key, std::function<std::string(Player&, const Request&, Response&)> answer);

    // Adds a function that is called when a player has entered a room, to send him its state. They are called
    // in the order in which they were added.
    void OnEntered(std::function<void(Player&, Room&)> handler) { _entered.push_back(std::move(handler)); }

    // Adds a function that is called when a player has left a room, also by losing the connection. They are
    // called in reverse order, so that each still finds what earlier parts store about him. The others in the
    // room are told after that.
    void OnLeft(std::function<void(Player&, Room&)> handler) { _left.push_back(std::move(handler)); }

    // --- Rooms and players ---

    // The room with this number. It is created if there is none.
    Room& At(int id);

    // The players in the room, in any order.
    std::vector<Player*> PlayersIn(const Room& room);

    // The players in all rooms of the server with this main room.
    std::vector<Player*> PlayersOn(int mainRoom);

    // The player who has logged in over this connection, or null.
    Player* PlayerOf(const User& connection);

    // The player with this user id, if he is in any room, or else null.
    Player* Find(const std::string& userId);

    // The entity id of the user's avatar, now or when he was last here; empty if he has never been here.
    std::string EntityOf(const std::string& userId) const;

    // Sends a player his inventory. Needed whenever it has changed without a request of his.
    void SendProfile(const Player& player);

    // --- Coming and going ---

    // Sets the room that the user's logins lead to.
    void SetDestination(const std::string& userId, int room) { _destinations[userId] = room; }

    int DestinationOf(const std::string& userId) const;

    // Creates the player of a connection. He is in no room yet. The user's former connection ends: it may be
    // dead without the server's knowledge, and clients show only one avatar for each user.
    Player& LogIn(User& connection, const std::string& userId);

    // Moves the player into a room. The request that leads there is answered in between: the client must be
    // in the room when the answer comes, and must get the room's state after it.
    void Enter(Player& player, int room, const std::function<void()>& answer);

private:
    void Leave(User& connection, int room);

    GameServer& _server;
    LocalServer::Profiles _profiles;
    std::vector<std::function<void(Player&, Room&)>> _entered;
    std::vector<std::function<void(Player&, Room&)>> _left;
    // Players by the number of their connection. They remain after the connection has ended.
    std::map<int, Player> _players;
    std::map<int, Room> _rooms;
    std::map<std::string, int> _destinations;
    int _createdSoFar = 0;
};

template <class Message>
void Rooms::On(std::string key, std::function<void(Player&, Room&, const Message&)> handle) {
    _server.On(std::move(key), [this, handle = std::move(handle)](const ReceivedEvent& event) {
        Player* const player = PlayerOf(event.Sender);
        if (!player || !player->Room)
            return;
        if constexpr (std::is_same_v<Message, std::string_view>) {
            handle(*player, *player->Room, event.Payload);
        } else {
            Message message;
            if (message.ParseFromArray(event.Payload.data(), static_cast<int>(event.Payload.size())))
                handle(*player, *player->Room, message);
        }
    });
}

template <class Request, class Response>
void Rooms::OnRequest(
    std::string key, std::function<std::string(Player&, const Request&, Response&)> answer) {
    _server.OnRequest<Request, Response>(std::move(key),
        [this, answer = std::move(answer)](User& user, const Request& request, Response& response) {
            Player* const player = PlayerOf(user);
            if (!player || !player->Room)
                throw std::runtime_error("The request comes from outside a room");
            response.mutable_header()->set_errormessage(answer(*player, request, response));
        });
}

}
