#pragma once

#include "localserver/GameServer.h"

#include <google/protobuf/message_lite.h>
#include <set>

namespace LocalServer {

// How many items each kind has room for: an item's id divided by it is its kind.
inline constexpr int ItemsOfAKind = 100'000;
inline constexpr int HouseKind = 5;
inline constexpr int VehicleKind = 6;

// Something in a room, as everybody there knows it. What it isn't, it has no value for.
struct WorldEntity {
    std::optional<int> Item;
    // The user id of whoever brought it; it goes with him.
    std::string Owner;
    std::optional<int> Mode;
    // The user ids of those who stand where this keeps it switched on.
    std::set<std::string> KeptOnBy;
    std::optional<int> Color;
    std::optional<bool> IsLocked;
    std::optional<int> Audio;
    std::string Pose;
};

// What stands in one place, and who holds or drives it. Everybody there is told of what the functions change;
// who changes a field tells it himself.
class Room {
public:
    // How the ids of entities begin that no scene has brought.
    static constexpr std::string_view CreatedHere = "entity-";

    // Both must outlive the room. The things of all rooms are counted together: clients may still hear of
    // those that stand where they were before.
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

    // Brings a thing, and gives its id.
    std::string Create(int item, const std::string& owner);

    // Takes a thing out of its slot and out of the world, with its own slots.
    void Destroy(const std::string& entity);

    // --- Slots ---

    // Puts somebody or something into a slot, whatever is there.
    void Occupy(const std::string& slot, const std::string& occupant);

    // Takes somebody or something out of the slot that he or it is in.
    void Free(const std::string& occupant);

    // --- Positions ---

    // An entity's new pose, as players send it. All that have come are told together: at each tick, and
    // before an entity goes, as clients would wait for one that they hear of afterwards.
    void Move(std::string_view entity, std::string_view pose);
    void SendMoves();

    const int Id;
    std::map<std::string, WorldEntity> Entities;
    // Who or what is where, by slot.
    std::map<std::string, std::string> Slots;

private:
    GameServer& _server;
    int& _createdSoFar;
    // Position records that nobody has been told yet.
    std::string _moves;
};

}
