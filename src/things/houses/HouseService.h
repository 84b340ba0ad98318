#pragma once

#include "player/players/PlayerService.h"
#include "things/property/PropertyObjects.h"
#include "world/entities/EntitySystemExtensions.h"

namespace Quenlow::Zimbary::Gameplay::House {

class LandPlot;

// Knows whose house is where, and makes the houses that the server announces. What the player does to his own
// house is only asked for here: the world changes with the server's answer. A service, also as
// IItemSpawner<HouseItem>.
class HouseService final : public Engine::Counted,
                           public Entities::IItemSpawner<ItemSystem::Houses::HouseItem>,
                           public Engine::IDisposable {
public:
    using EntityId = Entities::EntityId;
    using EntityActor = Entities::EntityActor;
    using HouseItem = ItemSystem::Houses::HouseItem;

    // In seconds, from when the local player's house appears to when he can ask for another one.
    static constexpr float HOUSE_SPAWN_COOLDOWN_TIME = 20;

    enum class HouseSpawnResponse : int {
        Success,
        Cooldown,
        NoHouse,
        ChangeHouse // he has to agree that another house replaces his own
    };

    HouseService();

    // --- Houses ---

    // By the owner's entity.
    const Engine::OrderedMap<EntityId, EntityId>& HouseByPlayer() const { return _houseByPlayer; }

    using HousePort = Engine::EventPort<void(const EntityId& owner, const EntityId& house)>;

    HousePort& HouseAdded() { return _houseAdded; }

    // Raised while the house is still listed.
    HousePort& HouseRemoved() { return _houseRemoved; }

    // A house has got this owner.
    void AddHouse(const EntityId& owner, const EntityId& house);

    // Does nothing for somebody without a house.
    void RemoveHouse(const EntityId& owner);

    Engine::Task<Engine::Ref<EntityActor>> CreateItem(Engine::Ref<HouseItem> item,
        Engine::Ref<Entities::EntitySystem> entities, EntityId entityId) override;

    // --- The local player's house ---

    // In seconds; negative when it is over.
    float HouseCooldown() const;

    bool IsOnCooldown() const { return HouseCooldown() > 0; }

    // Throws InvalidOperationError without a local player, like all that follow.
    bool LocalPlayerHasHouse() const;

    // Throws KeyNotFoundError if he has none, like all that follow.
    const EntityId& GetLocalPlayerHouseId() const;

    // The global id.
    int CurrentHouseItemId() const;

    // Asks for a house on this plot, named by its slot. Without one, only answers what stands in the way.
    HouseSpawnResponse RequestSpawn(const HouseItem& item, const std::optional<EntityId>& terrain) const;

    // Asks for another house in the place of his own. Ends when that is done, or with NoHouse if his house
    // stands on no plot.
    Engine::Task<HouseSpawnResponse> SendChangeHouse(Engine::Ref<HouseItem> item);

    void DestroyHouse() const;

    // Locks it, or unlocks it if it is locked.
    void LockHouse() const;

    // --- Plots ---

    // A plot's place in this list is its number.
    const std::vector<Engine::Handle<LandPlot>>& Terrains() const { return _terrains; }

    void RegisterTerrain(LandPlot& terrain);
    void UnregisterTerrain(const LandPlot& terrain);

    // The number of the plot with this slot, or -1.
    int GetTerrainNumber(const EntityId& slot) const;

    // Where the local player's house stands, or none.
    Engine::Handle<LandPlot> GetLocalUserTerrain() const;

    // Who has his house on the plot with this slot; none for a free one, or while he isn't there.
    Engine::Ref<ProfileSystem::IUserProfile> GetOwnerOfTerrain(const EntityId& slot) const;

    // --- The service ---

    // Another game server: forgets all houses and plots.
    void Cleanup();

    void Dispose() override;

private:
    Engine::Task<Engine::Ref<EntityActor>> Build(Engine::Ref<HouseItem> item,
        Engine::Ref<Entities::EntitySystem> entities, EntityId id, Engine::CancellationToken token);
    void SendSpawnHouse(const HouseItem& item, const EntityId& slot) const;

    const EntityId& LocalPlayer() const { return _playerService->GetLocalPlayer()->Entity()->Id(); }

    const Engine::Handle<Player::PlayerService> _playerService;
    const Engine::Handle<Connection::ConnectionController> _connectionController;
    const Engine::Ref<Entities::PropertyObjects> _objects = Engine::Make<Entities::PropertyObjects>();
    Engine::OrderedMap<EntityId, EntityId> _houseByPlayer;
    std::vector<Engine::Handle<LandPlot>> _terrains;
    Engine::Event<void(const EntityId&, const EntityId&)> _houseAdded;
    Engine::Event<void(const EntityId&, const EntityId&)> _houseRemoved;
    // On the clock of real time.
    double _lastHouseSpawnTime = 0;
    // Cancels what the service waits for.
    Engine::CancellationSource _source;
};

}
