#pragma once

#include "things/property/APropertyService.h"
#include "world/profile/IUserProfile.h"

namespace Quenlow::Zimbary::Gameplay::House {

class LandPlot;

// The houses in the world, and the plots on which they stand: whose house is where, and what the local player
// wants of his own. A service.
class HouseService final : public Entities::APropertyService,
                           public Entities::IItemSpawner<ItemSystem::Houses::HouseItem> {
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

    // By the owner's entity.
    const ByPlayer& HouseByPlayer() const { return Owned(); }

    // In seconds; not positive if the next house has not to wait.
    float HouseCooldown() const;

    bool IsOnCooldown() const { return HouseCooldown() > 0; }

    // --- The local player's. Each throws InvalidOperationError while there is no local player ---

    bool LocalPlayerHasHouse() const { return LocalPlayerHasOne(); }

    // Asks for a house on the plot with this slot. Without one, only answers what stands in the way.
    HouseSpawnResponse RequestSpawn(const HouseItem& item, const std::optional<EntityId>& terrain) const;

    // The rest also throws KeyNotFoundError if he has none.
    const EntityId& GetLocalPlayerHouseId() const { return OfLocalPlayer(); }

    // The global id.
    int CurrentHouseItemId() const;

    // Asks for another house in the place of his own. Ends when that is done, or with NoHouse if his house
    // stands on no plot.
    Engine::Task<HouseSpawnResponse> SendChangeHouse(Engine::Ref<HouseItem> item);

    void DestroyHouse() const;

    // Locks it, or unlocks it if it is locked.
    void LockHouse() const { RequestLockChange(); }

    // The plot on which it stands, or none.
    Engine::Handle<LandPlot> GetLocalUserTerrain() const;

    // --- Plots ---

    // A plot's place in this list is its number.
    const std::vector<Engine::Handle<LandPlot>>& Terrains() const { return _terrains; }

    void RegisterTerrain(LandPlot& terrain);
    void UnregisterTerrain(const LandPlot& terrain);

    // The number of the plot with this slot, or -1.
    int GetTerrainNumber(const EntityId& slot) const;

    // Who has his house on the plot with this slot; none for a free one, or while he isn't there.
    Engine::Ref<ProfileSystem::IUserProfile> GetOwnerOfTerrain(const EntityId& slot) const;

    // --- For the houses ---

    void AddHouse(const EntityId& owner, const EntityId& house);
    void RemoveHouse(const EntityId& owner);

    OwnershipEvent& HouseAdded() { return Added(); }

    // Raised while the house is still known.
    OwnershipEvent& HouseRemoved() { return Removed(); }

    // Makes the object of a house that the server has announced.
    Engine::Task<Engine::Ref<EntityActor>> CreateHouseItem(const Engine::Ref<HouseItem>& item,
        const Engine::Ref<Entities::EntitySystem>& system, const EntityId& id);

    Engine::Task<Engine::Ref<EntityActor>> CreateItem(Engine::Ref<HouseItem> item,
        Engine::Ref<Entities::EntitySystem> entities, EntityId entityId) override {
        return CreateHouseItem(item, entities, entityId);
    }

    void Cleanup() override;

private:
    void SendSpawnHouse(const HouseItem& item, const EntityId& slot) const;

    std::vector<Engine::Handle<LandPlot>> _terrains;
    // On the clock of real time.
    double _lastHouseSpawnTime = 0;
};

}
