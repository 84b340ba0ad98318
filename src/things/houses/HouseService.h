#pragma once

#include "things/property/APropertyService.h"
#include "world/profile/IUserProfile.h"

namespace Quenlow::Zimbary::Gameplay::House {

class LandPlot;

// Knows all houses and plots in the world, and sends the local player's requests about his own house. A
// service.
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
        ChangeHouse // the player must confirm that the new house replaces his present one
    };

    // The houses' entities, keyed by their owners' entities.
    const ByPlayer& HouseByPlayer() const { return Owned(); }

    // Seconds until the local player may request another house; not positive if he may do so at once.
    float HouseCooldown() const;

    bool IsOnCooldown() const { return HouseCooldown() > 0; }

    // --- The local player's house ---

    // Also false while there is no local player.
    bool LocalPlayerHasHouse() const { return LocalPlayerHasProperty(); }

    // Requests a house on the plot with this slot. Without a slot it only answers what stands in the way.
    HouseSpawnResponse RequestSpawn(const HouseItem& item, const std::optional<EntityId>& terrain) const;

    // Replaces the player's house by another one on the same plot. Ends when the new house has been
    // requested, or with NoHouse if the player has no house on a plot.
    Engine::Task<HouseSpawnResponse> SendChangeHouse(Engine::Ref<HouseItem> item);

    // Throws KeyNotFoundError if the player has no house, and InvalidOperationError while there is no local
    // player.
    const EntityId& GetLocalPlayerHouseId() const { return PropertyOfLocalPlayer(); }

    // The global id of the house's item. Throws like GetLocalPlayerHouseId.
    int CurrentHouseItemId() const;

    // Asks the server to remove the house. Throws like GetLocalPlayerHouseId.
    void DestroyHouse() const;

    // Toggles the lock. Throws like GetLocalPlayerHouseId.
    void LockHouse() const { RequestLockChange(); }

    // The plot on which the player's house stands, or none. Throws like GetLocalPlayerHouseId.
    Engine::Handle<LandPlot> GetLocalUserTerrain() const;

    // --- Plots ---

    // A plot's place in this list is its number.
    const std::vector<Engine::Handle<LandPlot>>& Terrains() const { return _terrains; }

    void RegisterTerrain(LandPlot& terrain);
    void UnregisterTerrain(const LandPlot& terrain);

    // The number of the plot with this slot, or -1.
    int GetTerrainNumber(const EntityId& slot) const;

    // The owner of the house on the plot with this slot. None if the plot is free or the owner isn't there.
    Engine::Ref<ProfileSystem::IUserProfile> GetOwnerOfTerrain(const EntityId& slot) const;

    // --- Registration of houses ---

    void AddHouse(const EntityId& owner, const EntityId& house);
    void RemoveHouse(const EntityId& owner);

    // Asks the server to remove what lay in a house that is going, unless the player leaves the whole room.
    // Only the owner's client does so. If he has left, the others take turns, and ask for what is still
    // there.
    Engine::Task<> ClearAway(std::optional<EntityId> owner, std::vector<EntityId> things);

    OwnershipEvent& HouseAdded() { return Added(); }

    // Raised while the house is still known.
    OwnershipEvent& HouseRemoved() { return Removed(); }

    // Creates the object of a house that the server has announced.
    Engine::Task<Engine::Ref<EntityActor>> CreateHouseItem(const Engine::Ref<HouseItem>& item,
        const Engine::Ref<Entities::EntitySystem>& system, const EntityId& id);

    Engine::Task<Engine::Ref<EntityActor>> CreateItem(Engine::Ref<HouseItem> item,
        Engine::Ref<Entities::EntitySystem> entities, EntityId entityId) override {
        return CreateHouseItem(item, entities, entityId);
    }

    void Cleanup() override;

private:
    void SendSpawnHouse(const HouseItem& item, const EntityId& slot) const;

    // Waits until there is a house on the plot with this slot, and tells the player if it isn't his: the
    // server gives a plot to whoever asks first, and doesn't answer the others.
    Engine::Task<> WatchPlot(EntityId slot) const;

    std::vector<Engine::Handle<LandPlot>> _terrains;
    // Clock::RealTime() when the local player's house last appeared.
    double _lastHouseSpawnTime = 0;
};

}
