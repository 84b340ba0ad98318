#pragma once

#include "localserver/GameServer.h"

#include <google/protobuf/message_lite.h>
#include <set>

namespace LocalServer {

// The number of item ids for each kind: an item's id divided by it is its kind.
inline constexpr int ItemsPerKind = 100'000;
inline constexpr int HouseKind = 5;
inline constexpr int VehicleKind = 6;

// The state of an entity in a room. Values that it does not have are empty.
struct WorldEntity {
    std::optional<int> Item;
    // The user id of the player who brought it. What he holds, his house and his vehicle disappear when he
    // leaves.
    std::string Owner;
    std::optional<int> Mode;
    // The user ids of the players who keep it switched on.
    std::set<std::string> KeptOnBy;
    std::optional<int> Color;
    std::optional<bool> IsLocked;
    std::optional<int> Audio;
    std::string Pose;
};

// The things in a room, and who holds or drives them. The functions tell everybody in the room what they
// change. Code that changes a field directly must send the change itself.
class Room {
public:
    // The prefix of the ids of entities that the server has created.
    static constexpr std::string_view CreatedPrefix = "entity-";

    // The server and the counter must outlive the room. All rooms share the counter: clients may still hear
    // of things in the room that they have left.
    Room(GameServer& server, int id, int& createdSoFar)
        : Id(id)
        , _server(server)
        , _createdSoFar(createdSoFar) {}

    // Sends an event to everybody here.
    void Send(std::string_view key, std::string_view payload) const {
        _server.SendToRoom(Id, Wire::RoomEvent(key, payload));
    }

    void Send(std::string_view key, const google::protobuf::MessageLite& message) const {
        Send(key, message.SerializeAsString());
    }

    // --- Things ---

    // Creates a thing and returns its id.
    std::string Create(int item, const std::string& owner);

    // Removes a thing and its slots, and frees the slot that it is in.
    void Destroy(const std::string& entity);

    // Whether the id belongs to a thing that has been destroyed, or to a part of one. Clients that have not
    // heard of it yet still make requests for it.
    bool IsDestroyed(const std::string& entity) const;

    // --- Slots ---

    // Puts an avatar or a thing into a slot, whatever is in it.
    void Occupy(const std::string& slot, const std::string& occupant);

    // Takes an avatar or a thing out of its slot.
    void Free(const std::string& occupant);

    // --- Positions ---

    // Adds an entity's new pose, as players send it, to the next batch. The batch is sent at each tick, and
    // before an entity is destroyed: a client that hears of a destroyed entity's position waits for the
    // entity.
    void Move(std::string_view entity, std::string_view pose);
    void SendMoves();

    const int Id;
    std::map<std::string, WorldEntity> Entities;
    // The entity ids of the occupants, by slot id.
    std::map<std::string, std::string> Slots;

private:
    GameServer& _server;
    int& _createdSoFar;
    // Position records that have not been sent yet.
    std::string _moves;
};

}
