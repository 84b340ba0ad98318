#pragma once

#include "localserver/Profiles.h"
#include "localserver/Room.h"

namespace LocalServer {

// Somebody who has logged in.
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
    // Of the avatar. Clients read the connection's number off it.
    const std::string Entity;
    // Where he is, or none.
    LocalServer::Room* Room = nullptr;
    // Where he goes, while he leaves a room for another one or comes back to the same.
    LocalServer::Room* Next = nullptr;
    int Gesture = 0;
    double Health = 100;
    std::string Pose;
};

// Who is where. The parts of the world share it: each says here which events it handles, and what it does
// when somebody comes or goes. All of that runs on the game server's thread, one thing at a time; whoever
// comes from another thread uses GameServer::Locked.
class Rooms {
public:
    // Where a login leads unless something else is said.
    static constexpr int Main = 1;
    // The rooms of each game server have so many numbers, and the first one is its main room.
    static constexpr int RoomsOfAServer = 100;

    // Looks like the main room, but no login leads there by itself.
    static constexpr int OtherSquare = 99 * RoomsOfAServer + Main;

    // The main room of the server that a room is on. Private servers and activities have rooms like the
    // public one's.
    static constexpr int MainOf(int room) { return room / RoomsOfAServer * RoomsOfAServer + Main; }

    // The server must outlive the rooms, and handle nothing any more when they go.
    Rooms(GameServer& server, std::filesystem::path profilesFile);

    Rooms(const Rooms&) = delete;
    Rooms& operator=(const Rooms&) = delete;

    GameServer& Server() const { return _server; }

    // What is kept of every account.
    LocalServer::Profiles& Profiles() { return _profiles; }

    // --- What the parts handle ---

    // Handles an event of somebody who is in a room. With std::string_view as the message, its bytes are
    // handed over as they are.
    template <class Message>
    void On(std::string key, std::function<void(Player&, Room&, const Message&)> handle);

    // Answers a request from a room; the function gives why it refuses, or an empty text.
    template <class Request, class Response>
    void OnRequest(std::string key, std::function<std::string(Player&, const Request&, Response&)> answer);

    // Called when somebody has come into a room, to tell him what he finds there: in the order of the parts.
    void OnEntered(std::function<void(Player&, Room&)> handler) { _entered.push_back(std::move(handler)); }

    // Called when somebody has left a room, also by losing the connection: the latest part first, so that it
    // still finds what the earlier ones keep of him. The others hear that he has gone after that.
    void OnLeft(std::function<void(Player&, Room&)> handler) { _left.push_back(std::move(handler)); }

    // --- Who and where ---

    // The room with this number. There is one for each.
    Room& At(int id);

    // Whoever is in a room; in any order.
    std::vector<Player*> PlayersIn(const Room& room);

    // The same for all rooms of the server with this main room.
    std::vector<Player*> PlayersOn(int mainRoom);

    // Who has logged in over this connection, or none.
    Player* PlayerOf(const User& connection);

    // The player with this user id, in whichever room, or none.
    Player* Find(const std::string& userId);

    // What clients call a user's avatar, now or when he was there last; empty for one who never was.
    std::string EntityOf(const std::string& userId) const;

    // Tells a player what he has, whenever that changes without his asking.
    void SendProfile(const Player& player);

    // --- Coming and going ---

    // Where a user's logins lead from now on.
    void SetDestination(const std::string& userId, int room) { _destinations[userId] = room; }

    int DestinationOf(const std::string& userId) const;

    // Makes a player of a connection, in no room yet.
    Player& LogIn(User& connection, const std::string& userId);

    // Brings the player into a room, out of the one where he was. A request that leads there is answered in
    // between: it must find the client in the room, and what he finds there comes behind the answer.
    void Enter(Player& player, int room, const std::function<void()>& answer);

private:
    void Leave(User& connection, int room);

    GameServer& _server;
    LocalServer::Profiles _profiles;
    std::vector<std::function<void(Player&, Room&)>> _entered;
    std::vector<std::function<void(Player&, Room&)>> _left;
    // By the connection's number. They stay when the connection ends.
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
