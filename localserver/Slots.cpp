#include "localserver/Slots.h"

#include "localserver/Positions.h"
#include "protocol/entity.pb.h"

#include <algorithm>

namespace LocalServer {

using namespace Protocol;

namespace {

std::string OccupantOf(const Room& room, const std::string& slot) {
    const auto taken = room.Slots.find(slot);
    return taken == room.Slots.end() ? "" : taken->second;
}

// Clients are told the new place first. Otherwise they would show the thing at its former one as soon as the
// hand lets go of it.
void PutDown(Room& room, const std::string& thing, const std::string& pose) {
    room.Entities.at(thing).Pose = pose;
    room.Move(thing, pose);
    room.SendMoves();
    room.Free(thing);
}

// Destroys what the hand held before.
void PutIntoHand(Room& room, const std::string& hand, const std::string& held) {
    const std::string before = OccupantOf(room, hand);
    room.Occupy(hand, held);
    if (!before.empty())
        room.Destroy(before);
}

// What the hand held before takes the place of the thing that it picks up.
void PickUp(Room& room, const std::string& hand, const std::string& thing) {
    const std::string before = OccupantOf(room, hand);
    const std::string place = room.Entities.at(thing).Pose;
    if (place.empty() || !room.Entities.contains(before)) {
        PutIntoHand(room, hand, thing);
        return;
    }
    PutDown(room, before, place);
    room.Occupy(hand, thing);
}

bool IsHandOf(const Player& player, const std::string& slot) {
    return slot.starts_with(player.Entity + "+");
}

// Whether an entity is the avatar or the hand of another player in the room.
bool BelongsToAnother(const Player& player, const std::vector<Player*>& players, const std::string& entity) {
    return std::ranges::any_of(players, [&](const Player* other) {
        return other != &player && (entity == other->Entity || IsHandOf(*other, entity));
    });
}

// Things that the player holds are destroyed; things that he has put down stay.
void RemovePlayer(const Player& player, Room& room) {
    room.Free(player.Entity);
    std::vector<std::string> held;
    for (const auto& [slot, occupant] : room.Slots) {
        const auto thing = room.Entities.find(occupant);
        if (IsHandOf(player, slot) && thing != room.Entities.end() && thing->second.Item)
            held.push_back(occupant);
    }
    for (const std::string& thing : held)
        room.Destroy(thing);
}

}

Slots::Slots(Rooms& rooms) {
    rooms.OnEntered([](Player& player, Room& room) {
        InitialSlotsState slots;
        for (const auto& [slot, occupant] : room.Slots) {
            UpdateEntitySlotResponse& state = *slots.add_slots();
            state.set_entityid(slot);
            state.set_placeable(occupant);
            state.set_occupying(true);
        }
        player.Send("iss", slots);
    });
    rooms.OnLeft([](Player& player, Room& room) { RemovePlayer(player, room); });
    rooms.On<UpdateEntitySlotRequest>(
        "seu", [&rooms](Player& player, Room& room, const UpdateEntitySlotRequest& request) {
            const std::vector<Player*> players = rooms.PlayersIn(room);
            if (BelongsToAnother(player, players, request.placeable()) ||
                BelongsToAnother(player, players, request.entityid()))
                return;
            const auto taken = room.Slots.find(request.entityid());
            if (!request.occupying()) {
                if (taken != room.Slots.end() && taken->second == request.placeable())
                    room.Free(request.placeable());
                return;
            }
            if (taken != room.Slots.end() || room.IsDestroyed(request.entityid()))
                return;
            room.Free(request.placeable());
            room.Occupy(request.entityid(), request.placeable());
        });
    rooms.On<HoldEntity>("he", [](Player& player, Room& room, const HoldEntity& request) {
        if (IsHandOf(player, request.handslotentityid()))
            PutIntoHand(room, request.handslotentityid(), room.Create(request.itemid(), player.UserId));
    });
    rooms.On<HoldExistingEntity>("hee", [](Player& player, Room& room, const HoldExistingEntity& request) {
        const bool isHeld = std::ranges::any_of(
            room.Slots, [&](const auto& slot) { return slot.second == request.entityid(); });
        if (room.Entities.contains(request.entityid()) && !isHeld &&
            IsHandOf(player, request.handslotentity()))
            PickUp(room, request.handslotentity(), request.entityid());
    });
    rooms.On<DropEntity>("de", [](Player&, Room& room, const DropEntity& request) {
        if (room.Entities.contains(request.entityid()))
            PutDown(room, request.entityid(), PoseOf(request.transform()));
    });
}

}
