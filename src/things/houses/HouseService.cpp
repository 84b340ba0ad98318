#include "things/houses/HouseService.h"

#include "engine/core/Clock.h"
#include "engine/tasks/Waits.h"
#include "player/minimap/MapService.h"
#include "things/houses/House.h"
#include "things/houses/LandPlot.h"
#include "world/entities/components/AudioSourceComponent.h"
#include "world/entities/components/AvatarComponent.h"
#include "world/entities/components/EntityColorComponent.h"
#include "world/entities/components/ItemComponent.h"
#include "world/entities/components/LockableComponent.h"
#include "world/entities/components/OccupantComponent.h"
#include "world/entities/components/PublicOwnerComponent.h"
#include "world/entities/components/SlotComponent.h"
#include "world/entities/components/ViewComponent.h"

namespace Quenlow::Zimbary::Gameplay::House {

using namespace Engine;
using namespace Entities::Components;
using Entities::EntitySystem;
using Entities::EntitySystemExtensions;
using Minimap::MapService;
using Utils::ServiceLocator;

HouseService::HouseService()
    : _playerService(ServiceLocator::Get<Player::PlayerService>())
    , _connectionController(ServiceLocator::Get<Connection::ConnectionController>()) {}

// --- Houses ---

void HouseService::AddHouse(const EntityId& owner, const EntityId& house) {
    if (_playerService->TryGetLocalPlayer() && owner == LocalPlayer())
        _lastHouseSpawnTime = Clock::RealTime();
    _houseByPlayer.Set(owner, house);
    _houseAdded.Raise(owner, house);
    ServiceLocator::Get<MapService>()->RegisterForMinimap(MapService::IconType::HOUSE, house, owner);
}

void HouseService::RemoveHouse(const EntityId& owner) {
    const EntityId* found = _houseByPlayer.Find(owner);
    if (!found)
        return;
    const EntityId house = *found;
    ServiceLocator::Get<MapService>()->UnregisterForMinimap(MapService::IconType::HOUSE, house);
    _houseRemoved.Raise(owner, house);
    _houseByPlayer.Remove(owner);
}

Task<Ref<Entities::EntityActor>> HouseService::CreateItem(
    Ref<HouseItem> item, Ref<EntitySystem> entities, EntityId entityId) {
    return _objects->Create(*entities, entityId,
        [&](const CancellationToken& token) { return Build(item, entities, entityId, token); });
}

Task<Ref<Entities::EntityActor>> HouseService::Build(
    Ref<HouseItem> item, Ref<EntitySystem> entities, EntityId id, CancellationToken token) {
    const EntitySystem::Components components = {Make<EntityColorComponent>(Color::White),
        Make<LockableComponent>(false), Make<OccupantComponent>(), Make<PublicOwnerComponent>(std::nullopt),
        Make<AudioSourceComponent>(-1), Make<ItemComponent>(item)};
    const Ref<EntityActor> actor = co_await EntitySystemExtensions::CreateFromTemplate(entities, id,
        item->ObjectTemplate, components, Format("House ItemId={0} {1}", item->Id(), id), token);
    if (actor) {
        const Ref house(&actor->GetComponent<ViewComponent>()->Root->Require<House>());
        actor->Removed().Subscribe([house] { house->Dispose(); });
    }
    co_return actor;
}

// --- The local player's house ---

float HouseService::HouseCooldown() const {
    return static_cast<float>(_lastHouseSpawnTime - Clock::RealTime() + HOUSE_SPAWN_COOLDOWN_TIME);
}

bool HouseService::LocalPlayerHasHouse() const {
    return _houseByPlayer.Contains(LocalPlayer());
}

const Entities::EntityId& HouseService::GetLocalPlayerHouseId() const {
    return _houseByPlayer.At(LocalPlayer());
}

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
    const auto entities = ServiceLocator::Get<EntitySystem>();
    const auto slot = entities->Get(GetLocalPlayerHouseId())->GetComponent<OccupantComponent>()->Vessel();
    if (!slot)
        co_return HouseSpawnResponse::NoHouse;
    DestroyHouse();
    co_await WaitWhile([this] { return LocalPlayerHasHouse(); }, _source.Token());
    SendSpawnHouse(*item, *slot);
    co_return HouseSpawnResponse::Success;
}

void HouseService::SendSpawnHouse(const HouseItem& item, const EntityId& slot) const {
    _connectionController->Connection()->Housing->SendSpawnHouse(item.DefaultColor, item.Id(), slot);
}

void HouseService::DestroyHouse() const {
    _connectionController->Connection()->Housing->SendDestroyHouse(GetLocalPlayerHouseId());
}

void HouseService::LockHouse() const {
    const EntityId& house = GetLocalPlayerHouseId();
    const auto lock = ServiceLocator::Get<EntitySystem>()->Get(house)->GetComponent<LockableComponent>();
    _connectionController->Connection()->Entity->SendLockUpdate(house, !lock->Lock());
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
    const auto found = std::ranges::find_if(
        _terrains, [&](const Handle<LandPlot>& terrain) { return terrain->SlotId() == slot; });
    return found == _terrains.end() ? -1 : static_cast<int>(found - _terrains.begin());
}

Handle<LandPlot> HouseService::GetLocalUserTerrain() const {
    const EntityId& house = GetLocalPlayerHouseId();
    const auto entities = ServiceLocator::Get<EntitySystem>();
    for (const Handle<LandPlot>& terrain : _terrains) {
        if (entities->Get(terrain->SlotId())->GetComponent<SlotComponent>()->Occupant() == house)
            return terrain;
    }
    return nullptr;
}

Ref<ProfileSystem::IUserProfile> HouseService::GetOwnerOfTerrain(const EntityId& slot) const {
    const auto entities = ServiceLocator::Get<EntitySystem>();
    const auto& house = entities->Get(slot)->GetComponent<SlotComponent>()->Occupant();
    const Ref<EntityActor> houseActor = house ? entities->TryGet(*house) : nullptr;
    const auto ownership = houseActor ? houseActor->GetComponent<PublicOwnerComponent>() : nullptr;
    const Ref<EntityActor> owner =
        ownership && ownership->Owner() ? entities->TryGet(*ownership->Owner()) : nullptr;
    const auto avatar = owner ? owner->GetComponent<AvatarComponent>() : nullptr;
    return avatar ? avatar->Profile() : nullptr;
}

// --- The service ---

void HouseService::Cleanup() {
    for (const EntityId& house : _houseByPlayer.Values())
        ServiceLocator::Get<MapService>()->UnregisterForMinimap(MapService::IconType::HOUSE, house);
    _houseByPlayer.Clear();
    _terrains.clear();
    _objects->Clear();
    _source.Cancel();
    _source = CancellationSource();
}

void HouseService::Dispose() {
    _objects->Clear();
    _source.Cancel();
}

}
