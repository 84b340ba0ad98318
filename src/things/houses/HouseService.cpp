#include "things/houses/HouseService.h"

#include "engine/core/Clock.h"
#include "engine/tasks/Waits.h"
#include "player/minimap/MapService.h"
#include "player/players/PlayerService.h"
#include "session/features/HouseFeature.h"
#include "things/houses/LandPlot.h"
#include "ui/toasts/ToastService.h"
#include "world/entities/components/AvatarComponent.h"
#include "world/entities/components/ItemComponent.h"
#include "world/entities/components/OccupantComponent.h"
#include "world/entities/components/PublicOwnerComponent.h"

namespace Quenlow::Zimbary::Gameplay::House {

using namespace Engine;
using namespace Entities::Components;
using Entities::EntityActor;
using Entities::EntityId;
using Entities::EntitySystem;
using Minimap::MapService;
using Utils::ServiceLocator;

namespace {

// The house on a plot. While the world changes, the plot's entity may not be complete.
std::optional<EntityId> HouseOn(const EntityId& slot) {
    const Ref<EntityActor> plot = ServiceLocator::Get<EntitySystem>()->TryGet(slot);
    const auto component = plot ? plot->GetComponent<SlotComponent>() : nullptr;
    return component ? component->Occupant() : std::nullopt;
}

// The local player's place among all players here, in the order of their numbers. The first one has place 1.
int PlaceOfLocalPlayer(const Player::PlayerService& players) {
    const auto numberOf = [](const auto& player) { return static_cast<std::int32_t>(player->RoomUserId()); };
    const std::int32_t own = numberOf(players.GetLocalPlayer());
    return static_cast<int>(std::ranges::count_if(
        players.PlayersByUserId().Values(), [&](const auto& player) { return numberOf(player) <= own; }));
}

}

float HouseService::HouseCooldown() const {
    return static_cast<float>(_lastHouseSpawnTime - Clock::RealTime() + HOUSE_SPAWN_COOLDOWN_TIME);
}

// --- The local player's house ---

int HouseService::CurrentHouseItemId() const {
    const auto entities = ServiceLocator::Get<EntitySystem>();
    return entities->Get(GetLocalPlayerHouseId())->GetComponent<ItemComponent>()->Item->Id();
}

HouseService::HouseSpawnResponse HouseService::RequestSpawn(
    const HouseItem& item, const std::optional<EntityId>& terrain) const {
    if (IsOnCooldown())
        return HouseSpawnResponse::Cooldown;
    if (!terrain)
        return LocalPlayerHasHouse() ? HouseSpawnResponse::ChangeHouse : HouseSpawnResponse::NoHouse;
    SendSpawnHouse(item, *terrain);
    return HouseSpawnResponse::Success;
}

Task<HouseService::HouseSpawnResponse> HouseService::SendChangeHouse(Ref<HouseItem> item) {
    if (!LocalPlayerHasHouse())
        co_return HouseSpawnResponse::NoHouse;
    const auto entities = ServiceLocator::Get<EntitySystem>();
    const OccupantComponent::Optional slot =
        entities->Get(GetLocalPlayerHouseId())->GetComponent<OccupantComponent>()->Vessel();
    if (!slot)
        co_return HouseSpawnResponse::NoHouse;
    DestroyHouse();
    co_await WaitUntilLocalPlayerHasNone();
    SendSpawnHouse(*item, *slot);
    co_return HouseSpawnResponse::Success;
}

void HouseService::SendSpawnHouse(const HouseItem& item, const EntityId& slot) const {
    const auto& connection = Connections()->Connection();
    if (!connection)
        return;
    connection->Housing->SendSpawnHouse(item.DefaultColor, item.Id(), slot);
    WatchPlot(slot).Forget();
}

Task<> HouseService::WatchPlot(EntityId slot) const {
    co_await WaitUntilTask([&] { return GetOwnerOfTerrain(slot) != nullptr; }, ServerToken());
    const auto& player = Players()->TryGetLocalPlayer();
    if (player && GetOwnerOfTerrain(slot) != player->Profile())
        ServiceLocator::Get<ToastSystem::ToastService>()->ShowToast(
            ToastSystem::DefaultToastType::Error, {"SeatTaken", "This place is taken"});
}

void HouseService::DestroyHouse() const {
    Connections()->Connection()->Housing->SendDestroyHouse(GetLocalPlayerHouseId());
}

Handle<LandPlot> HouseService::GetLocalUserTerrain() const {
    const EntityId& house = GetLocalPlayerHouseId();
    for (const Handle<LandPlot>& terrain : _terrains) {
        if (HouseOn(terrain->SlotId()) == house)
            return terrain;
    }
    return nullptr;
}

// --- Plots ---

void HouseService::RegisterTerrain(LandPlot& terrain) {
    _terrains.emplace_back(terrain);
}

void HouseService::UnregisterTerrain(const LandPlot& terrain) {
    const auto found = std::ranges::find(_terrains, &terrain, &Handle<LandPlot>::Get);
    if (found != _terrains.end())
        _terrains.erase(found);
}

int HouseService::GetTerrainNumber(const EntityId& slot) const {
    const auto found = std::ranges::find(_terrains, slot, &LandPlot::SlotId);
    return found == _terrains.end() ? -1 : static_cast<int>(found - _terrains.begin());
}

Ref<ProfileSystem::IUserProfile> HouseService::GetOwnerOfTerrain(const EntityId& slot) const {
    const auto entities = ServiceLocator::Get<EntitySystem>();
    const auto find = [&](const std::optional<EntityId>& id) { return id ? entities->TryGet(*id) : nullptr; };
    const Ref<EntityActor> house = find(HouseOn(slot));
    // The entities of the house and of its owner may not exist yet.
    const auto ownership = house ? house->GetComponent<PublicOwnerComponent>() : nullptr;
    const Ref<EntityActor> owner = ownership ? find(ownership->Owner()) : nullptr;
    const auto avatar = owner ? owner->GetComponent<AvatarComponent>() : nullptr;
    return avatar ? avatar->Profile() : nullptr;
}

// --- Registration of houses ---

void HouseService::AddHouse(const EntityId& owner, const EntityId& house) {
    const auto& localPlayer = Players()->TryGetLocalPlayer();
    if (localPlayer && localPlayer->Entity()->Id() == owner)
        _lastHouseSpawnTime = Clock::RealTime();
    Add(owner, house);
    ServiceLocator::Get<MapService>()->RegisterForMinimap(MapService::IconType::HOUSE, house, owner);
}

void HouseService::RemoveHouse(const EntityId& owner) {
    if (const EntityId* house = Owned().Find(owner))
        ServiceLocator::Get<MapService>()->UnregisterForMinimap(
            MapService::IconType::HOUSE, EntityId(*house));
    Remove(owner);
}

Task<> HouseService::ClearAway(std::optional<EntityId> owner, std::vector<EntityId> things) {
    // Enough to learn that the owner has left, or that another player's request has taken effect.
    constexpr double SecondsForEachPlayer = 0.5;
    const auto isPlaying = [this] { return Players() && Players()->TryGetLocalPlayer(); };
    // When the game ends, houses may go after other services.
    if (things.empty() || !isPlaying() || !Connections() || !Connections()->Connection())
        co_return;
    const Ref<Server::ServerConnection> connection = Connections()->Connection();
    const bool isOwner = Players()->GetLocalPlayer()->Entity()->Id() == owner;
    // If the room goes, its entities are removed one after the other, the player among them. So even the
    // owner waits for the next frame.
    co_await Delay(isOwner ? 0 : SecondsForEachPlayer * PlaceOfLocalPlayer(*Players()));
    // On another server, other things may have these ids.
    if (!isPlaying() || !Connections() || Connections()->Connection() != connection)
        co_return;
    if (!isOwner && owner && Players()->TryGet(*owner))
        co_return;
    std::erase_if(things, [entities = ServiceLocator::Get<EntitySystem>()](const EntityId& thing) {
        const Ref<EntityActor> actor = entities->TryGet(thing);
        return !actor || actor->GetComponent<OccupantComponent>()->Vessel();
    });
    connection->Housing->SendDestroyThings(things);
}

Task<Ref<Entities::EntityActor>> HouseService::CreateHouseItem(
    const Ref<HouseItem>& item, const Ref<EntitySystem>& system, const EntityId& id) {
    return CreateOnce(
        item, system, id, Make<OccupantComponent>(), Format("House ItemId={0} {1}", item->Id(), id));
}

void HouseService::Cleanup() {
    for (const EntityId& house : Owned().Values())
        ServiceLocator::Get<MapService>()->UnregisterForMinimap(MapService::IconType::HOUSE, house);
    _terrains.clear();
    APropertyService::Cleanup();
}

}
