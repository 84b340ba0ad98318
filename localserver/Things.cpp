#include "localserver/Things.h"

#include "localserver/Positions.h"
#include "protocol/entity.pb.h"

namespace LocalServer {

using namespace Protocol;

namespace {

// Clients also request the mode that a thing has already; that changes nothing.
void SetMode(Room& room, const std::string& id, int state) {
    std::optional<int>& mode = room.Entities[id].Mode;
    if (mode.value_or(0) == state)
        return;
    mode = state;
    EntityModeUpdated update;
    update.set_entityid(id);
    update.set_state(state);
    room.Send("emu", update);
}

bool IsHeldByAnother(const Player& player, const Room& room, const std::string& thing) {
    // The suffix of a hand's id, behind the avatar's id.
    constexpr std::string_view Hand = "+holdable0";
    return std::ranges::any_of(room.Slots, [&](const auto& slot) {
        return slot.second == thing && slot.first.ends_with(Hand) &&
               !slot.first.starts_with(player.Entity + "+");
    });
}

void KeepOn(const Player& player, Room& room, const std::string& thing, bool isOn) {
    std::set<std::string>& users = room.Entities[thing].KeptOnBy;
    if (isOn)
        users.insert(player.UserId);
    else
        users.erase(player.UserId);
    SetMode(room, thing, users.empty() ? 0 : 1);
}

// The fire on the square burns low until somebody changes it.
void LightFire(Room& room) {
    constexpr int Low = 16;
    if (const auto [fire, isNew] = room.Entities.try_emplace("fire-bowl"); isNew)
        fire->second.Mode = Low;
}

void SendState(const Player& player, const Room& room) {
    InitialEntityState things;
    std::string poses;
    InitialModeState modes;
    for (const auto& [id, entity] : room.Entities) {
        if (entity.Item) {
            EntityCreated& created = *things.add_entities();
            created.set_entityid(id);
            created.set_itemid(*entity.Item);
        }
        if (!entity.Pose.empty())
            poses += PositionRecord(id, entity.Pose);
        if (entity.Mode) {
            EntityModeUpdated& mode = *modes.add_entities();
            mode.set_entityid(id);
            mode.set_state(*entity.Mode);
        }
    }
    player.Send("ies", things);
    player.Send("EPI", CompressPositions(poses));
    player.Send("emi", modes);
}

}

Things::Things(Rooms& rooms) {
    rooms.OnEntered([](Player& player, Room& room) {
        LightFire(room);
        SendState(player, room);
    });
    rooms.On<EntityDestroyed>("ied", [](Player& player, Room& room, const EntityDestroyed& request) {
        const auto entity = room.Entities.find(request.entityid());
        // Houses and vehicles are destroyed by other requests, which only their owners can make. Players,
        // doors and the like are not made of items, and stay.
        if (entity != room.Entities.end() && entity->second.Item && !entity->second.Color &&
            !IsHeldByAnother(player, room, request.entityid()))
            room.Destroy(request.entityid());
    });
    rooms.OnLeft([](Player& player, Room& room) {
        for (const auto& [id, thing] : room.Entities) {
            if (thing.KeptOnBy.contains(player.UserId))
                KeepOn(player, room, id, false);
        }
    });
    rooms.On<EntityModeUpdated>("emu", [](Player& player, Room& room, const EntityModeUpdated& request) {
        // When the use of a held thing ends, every client requests its first mode, some later than others.
        // Only the holder's request counts.
        if (IsHeldByAnother(player, room, request.entityid()))
            return;
        // A held thing can be used repeatedly, and everybody must hear of each use.
        if (request.state() != 0)
            room.Entities[request.entityid()].Mode.reset();
        SetMode(room, request.entityid(), request.state());
    });
    rooms.On<EntityModeUpdated>("eimu", [](Player&, Room& room, const EntityModeUpdated& request) {
        SetMode(room, request.entityid(), request.state());
    });
    rooms.On<ToggleInteraction>("ti", [](Player& player, Room& room, const ToggleInteraction& request) {
        for (const std::string& receiver : request.receivers())
            KeepOn(player, room, receiver, request.toggleon());
    });
}

}
