#include "localserver/Room.h"

#include "localserver/Positions.h"
#include "protocol/entity.pb.h"

#include <fmt/format.h>

namespace LocalServer {

namespace Protocol = com::quenlow::zimbary::serialization::protobuf;

namespace {

// The ids of seats, doors and devices begin with the id of the thing that they belong to. If a digit follows,
// it is the id of another thing: "entity-10" is no part of "entity-1".
bool IsPartOf(std::string_view part, std::string_view thing) {
    return part.size() > thing.size() && part.starts_with(thing) &&
           !(part[thing.size()] >= '0' && part[thing.size()] <= '9');
}

Protocol::UpdateEntitySlotResponse SlotUpdate(
    const std::string& slot, const std::string& occupant, bool isOccupied) {
    Protocol::UpdateEntitySlotResponse update;
    update.set_entityid(slot);
    update.set_placeable(occupant);
    update.set_occupying(isOccupied);
    return update;
}

}

std::string Room::Create(int item, const std::string& owner) {
    // The ids of its parts begin with its id, so no id may begin with another one.
    const std::string id = fmt::format("{}{}-", CreatedPrefix, ++_createdSoFar);
    WorldEntity& entity = Entities[id];
    entity.Item = item;
    entity.Owner = owner;
    Protocol::EntityCreated created;
    created.set_entityid(id);
    created.set_itemid(item);
    Send("iec", created);
    return id;
}

void Room::Destroy(const std::string& entity) {
    SendMoves();
    Free(entity);
    Protocol::EntityDestroyed destroyed;
    destroyed.set_entityid(entity);
    Send("ied", destroyed);
    std::erase_if(
        Slots, [&](const auto& slot) { return slot.first == entity || IsPartOf(slot.first, entity); });
    std::erase_if(Entities, [&](const auto& other) {
        return other.first == entity || (IsPartOf(other.first, entity) && !other.second.Item);
    });
}

bool Room::IsDestroyed(const std::string& entity) const {
    return entity.starts_with(CreatedPrefix) && std::ranges::none_of(Entities, [&](const auto& thing) {
        return thing.second.Item && (entity == thing.first || IsPartOf(entity, thing.first));
    });
}

void Room::Occupy(const std::string& slot, const std::string& occupant) {
    Slots[slot] = occupant;
    Send("suc", SlotUpdate(slot, occupant, true));
}

void Room::Free(const std::string& occupant) {
    for (auto slot = Slots.begin(); slot != Slots.end();) {
        if (slot->second != occupant) {
            ++slot;
            continue;
        }
        Send("suc", SlotUpdate(slot->first, occupant, false));
        slot = Slots.erase(slot);
    }
}

void Room::Move(std::string_view entity, std::string_view pose) {
    _moves += PositionRecord(entity, pose);
}

void Room::SendMoves() {
    if (!_moves.empty())
        Send("EPC", CompressPositions(std::exchange(_moves, "")));
}

}
