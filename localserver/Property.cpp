#include "localserver/Property.h"

#include "localserver/Positions.h"
#include "protocol/entity.pb.h"

namespace LocalServer {

using namespace Protocol;

namespace {

bool IsOfKind(const WorldEntity& entity, int kind) {
    return entity.Item && *entity.Item / ItemsPerKind == kind;
}

// Returns the entity if it belongs to the player, or else null.
WorldEntity* FindOwned(Room& room, const Player& player, const std::string& id) {
    const auto found = room.Entities.find(id);
    return found != room.Entities.end() && found->second.Owner == player.UserId ? &found->second : nullptr;
}

// Creates a house or vehicle in place of the player's old one, and tells everybody its owner and colour.
std::string Create(const Player& player, Room& room, int item, int color) {
    const auto before = std::ranges::find_if(room.Entities, [&](const auto& entry) {
        return entry.second.Owner == player.UserId && IsOfKind(entry.second, item / ItemsPerKind);
    });
    if (before != room.Entities.end())
        room.Destroy(std::string(before->first));
    std::string id = room.Create(item, player.UserId);
    room.Entities[id].Color = color;
    UpdatePublicOwner owner;
    owner.set_entityid(id);
    owner.set_owner(player.Entity);
    room.Send("pou", owner);
    EntityColorUpdate tint;
    tint.set_entityid(id);
    tint.set_color(color);
    room.Send("ecou", tint);
    return id;
}

void SetLocked(Room& room, const std::string& id, bool isLocked) {
    room.Entities[id].IsLocked = isLocked;
    UpdateLockable update;
    update.set_entityid(id);
    update.set_locked(isLocked);
    room.Send("lu", update);
}

void SetAudio(Room& room, const std::string& id, int audio) {
    room.Entities[id].Audio = audio;
    AudioSourceUpdate update;
    update.set_entityid(id);
    update.set_audio(audio);
    room.Send("audiosi", update);
}

void RemoveProperty(const Player& player, Room& room) {
    // A player who reenters the same room finds his property where it was.
    if (player.Next == &room)
        return;
    std::vector<std::string> property;
    for (const auto& [id, entity] : room.Entities) {
        if (entity.Item && entity.Color && entity.Owner == player.UserId)
            property.push_back(id);
    }
    for (const std::string& id : property)
        room.Destroy(id);
}

}

Property::Property(Rooms& rooms, const PrivateServers& servers)
    : _rooms(rooms)
    , _servers(servers) {
    _rooms.OnEntered([this](Player& player, Room& room) { SendState(player, room); });
    _rooms.OnLeft([](Player& player, Room& room) { RemoveProperty(player, room); });
    HandleCreation();
    HandleChanges();
}

void Property::HandleCreation() {
    _rooms.On<CreateHouseRequest>(
        "chouse", [this](Player& player, Room& room, const CreateHouseRequest& request) {
            if (request.itemid() / ItemsPerKind != HouseKind || room.Slots.contains(request.slotid()))
                return;
            const std::string house = Create(player, room, request.itemid(), request.color());
            room.Occupy(request.slotid(), house);
            StoreHouse(room, house);
        });
    _rooms.On<CreateVehicleRequest>(
        "cvehicle", [](Player& player, Room& room, const CreateVehicleRequest& request) {
            if (request.itemid() / ItemsPerKind != VehicleKind)
                return;
            const std::string vehicle = Create(player, room, request.itemid(), request.color());
            const std::string pose = PoseOf(request.transform());
            room.Entities[vehicle].Pose = pose;
            room.Send("EPI", CompressPositions(PositionRecord(vehicle, pose)));
        });
    const auto destroy = [this](const Player& player, Room& room, const std::string& id) {
        const WorldEntity* const entity = FindOwned(room, player, id);
        if (!entity)
            return;
        if (IsOfKind(*entity, HouseKind))
            _rooms.Profiles().Of(player.UserId).Houses.erase(_servers.IdOf(room.Id));
        room.Destroy(id);
    };
    _rooms.On<DestroyHouse>("dh", [destroy](Player& player, Room& room, const DestroyHouse& request) {
        destroy(player, room, request.entityid());
    });
    _rooms.On<DestroyVehicleRequest>(
        "dvehicle", [destroy](Player& player, Room& room, const DestroyVehicleRequest& request) {
            destroy(player, room, request.entityid());
        });
}

void Property::HandleChanges() {
    _rooms.On<UpdateLockableRequest>(
        "ulock", [this](Player& player, Room& room, const UpdateLockableRequest& request) {
            if (!FindOwned(room, player, request.entityid()))
                return;
            SetLocked(room, request.entityid(), request.locked());
            StoreHouse(room, request.entityid());
        });
    _rooms.On<UpdateColorRequest>(
        "ucolor", [this](Player& player, Room& room, const UpdateColorRequest& request) {
            WorldEntity* const entity = FindOwned(room, player, request.entityid());
            if (!entity)
                return;
            entity->Color = request.color();
            EntityColorUpdate update;
            update.set_entityid(request.entityid());
            update.set_color(request.color());
            room.Send("ecou", update);
            StoreHouse(room, request.entityid());
        });
    _rooms.On<AudioSourceUpdateRequest>(
        "uaudio", [this](Player& player, Room& room, const AudioSourceUpdateRequest& request) {
            // Only the owner may change the music of a house or vehicle. Everybody may use bells and horns.
            const WorldEntity& entity = room.Entities[request.entityid()];
            if (entity.Color && entity.Owner != player.UserId)
                return;
            SetAudio(room, request.entityid(), request.audio());
            StoreHouse(room, request.entityid());
        });
}

void Property::StoreHouse(const Room& room, const std::string& id) {
    const WorldEntity& entity = room.Entities.at(id);
    const auto plot = std::ranges::find_if(room.Slots, [&](const auto& slot) { return slot.second == id; });
    if (IsOfKind(entity, HouseKind) && plot != room.Slots.end())
        _rooms.Profiles().Of(entity.Owner).Houses[_servers.IdOf(room.Id)] = {
            plot->first, *entity.Item, *entity.Color, entity.Audio, entity.IsLocked.value_or(false)};
}

void Property::RebuildHouse(const Player& player, Room& room) {
    const auto& houses = _rooms.Profiles().Of(player.UserId).Houses;
    const auto stored = houses.find(_servers.IdOf(room.Id));
    const bool isMainRoom = Rooms::MainRoomOf(room.Id) == room.Id;
    if (!isMainRoom || stored == houses.end() || room.Slots.contains(stored->second.Plot))
        return;
    const House& house = stored->second;
    const std::string id = Create(player, room, house.Item, house.Color);
    if (house.Audio)
        SetAudio(room, id, *house.Audio);
    if (house.IsLocked)
        SetLocked(room, id, true);
    room.Occupy(house.Plot, id);
}

void Property::SendState(const Player& player, const Room& room) const {
    StatePublicOwner owners;
    EntityColorState colors;
    LockableState locks;
    AudioSourceState sounds;
    for (const auto& [id, entity] : room.Entities) {
        if (!entity.Owner.empty() && entity.Color) {
            UpdatePublicOwner& owner = *owners.add_entities();
            owner.set_entityid(id);
            owner.set_owner(_rooms.EntityOf(entity.Owner));
        }
        if (entity.Color) {
            EntityColorUpdate& color = *colors.add_entities();
            color.set_entityid(id);
            color.set_color(*entity.Color);
        }
        if (entity.IsLocked) {
            UpdateLockable& lock = *locks.add_entities();
            lock.set_entityid(id);
            lock.set_locked(*entity.IsLocked);
        }
        // Only the music of houses and vehicles. Old bells and horns would all sound at once.
        if (entity.Audio && entity.Color) {
            AudioSourceUpdate& sound = *sounds.add_entities();
            sound.set_entityid(id);
            sound.set_audio(*entity.Audio);
        }
    }
    player.Send("pos", owners);
    player.Send("ecs", colors);
    player.Send("ls", locks);
    player.Send("audios", sounds);
}

}
