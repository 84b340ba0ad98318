#pragma once

#include "engine/tasks/Disposable.h"
#include "engine/values/OrderedMap.h"
#include "world/entities/EntityActor.h"

namespace Quenlow::Zimbary::Gameplay::Minimap {

// The entities that the minimap marks. Classes that create or remove such an entity register it here; the map
// follows the events. Registering an entity again raises the event again. A service.
class MapService final : public Engine::Counted, public Engine::IDisposable {
public:
    using EntityId = Entities::EntityId;
    using EntityActor = Entities::EntityActor;

    enum class IconType : int { LOCAL_PLAYER, REMOTE_PLAYER, HOUSE, ENEMY, DELIVERY_SPOT, QUEST_GIVER };

    struct MapData {
        Engine::Ref<EntityActor> Actor;
        // Always empty.
        std::optional<EntityId> Extras;

        friend bool operator==(const MapData&, const MapData&) = default;
    };

    using Records = Engine::OrderedMap<EntityId, MapData>;

    // Ignores entities that are unknown to the entity system. For a house, the extras are the entity of its
    // owner; without them ArgumentNullError is thrown.
    void RegisterForMinimap(
        IconType iconType, const EntityId& id, const std::optional<EntityId>& extras = {});

    // Raises the event even if the entity was never registered.
    void UnregisterForMinimap(IconType type, const EntityId& id);

    // --- Registered entities ---

    const Records& GetRemotes() const { return _remotePlayersDictionary; }

    const Records& GetEnemies() const { return _enemiesDictionary; }

    const Records& GetQuests() const { return _questGiverDictionary; }

    const Records& GetDeliverySpots() const { return _deliverySpotDictionary; }

    const Records& GetHouses() const { return _housesDictionary; }

    // Throws KeyNotFoundError for a house that is not registered.
    const EntityId& GetHouseOwner(const EntityId& house) const { return _houseOwners.At(house); }

    // --- Events ---

    using RegisteredPort = Engine::EventPort<void(const Engine::Ref<EntityActor>&)>;
    using UnregisteredPort = Engine::EventPort<void(const EntityId&)>;

    RegisteredPort& OnEnemyRegistered() { return _onEnemyRegistered; }

    UnregisteredPort& OnEnemyUnregistered() { return _onEnemyUnregistered; }

    RegisteredPort& OnPlayerRegistered() { return _onPlayerRegistered; }

    UnregisteredPort& OnPlayerUnregistered() { return _onPlayerUnregistered; }

    Engine::EventPort<void(const Engine::Ref<EntityActor>&, const EntityId& owner)>& OnHouseRegistered() {
        return _onHouseRegistered;
    }

    UnregisteredPort& OnHouseUnregistered() { return _onHouseUnregistered; }

    Engine::EventPort<void()>& OnLocalPlayerUnregistered() { return _onLocalPlayerUnregistered; }

    RegisteredPort& OnDeliverySpotRegistered() { return _onDeliverySpotRegistered; }

    UnregisteredPort& OnDeliverySpotUnregistered() { return _onDeliverySpotUnregistered; }

    RegisteredPort& OnQuestRegistered() { return _onQuestRegistered; }

    UnregisteredPort& OnQuestUnregistered() { return _onQuestUnregistered; }

    // Removes all entities except the local player.
    void Dispose() override;

private:
    using Registered = Engine::Event<void(const Engine::Ref<EntityActor>&)>;
    using Unregistered = Engine::Event<void(const EntityId&)>;

    std::optional<MapData> _localPlayerData;
    Records _remotePlayersDictionary;
    Records _housesDictionary;
    Records _enemiesDictionary;
    Records _deliverySpotDictionary;
    Records _questGiverDictionary;
    Engine::OrderedMap<EntityId, EntityId> _houseOwners;

    Registered _onEnemyRegistered;
    Unregistered _onEnemyUnregistered;
    Registered _onPlayerRegistered;
    Unregistered _onPlayerUnregistered;
    Engine::Event<void(const Engine::Ref<EntityActor>&, const EntityId&)> _onHouseRegistered;
    Unregistered _onHouseUnregistered;
    Engine::Event<void()> _onLocalPlayerUnregistered;
    Registered _onDeliverySpotRegistered;
    Unregistered _onDeliverySpotUnregistered;
    Registered _onQuestRegistered;
    Unregistered _onQuestUnregistered;
};

}
