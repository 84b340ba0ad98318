#pragma once

#include "physics/Physics.h"
#include "things/property/APropertyService.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

using Entities::EntityId;
using ItemSystem::Vehicles::VehicleItem;

// Knows all vehicles in the world with their owners, and sends the local player's requests about his own
// vehicle. A service.
class VehicleService final : public Entities::APropertyService, public Entities::IItemSpawner<VehicleItem> {
public:
    // Seconds that must pass between two requests of the local player.
    static constexpr float VEHICLE_SPAWN_COOLDOWN_TIME = 20;

    enum class VehicleSpawnResponse : int {
        Success,
        InvalidArea, // there is no street in front of the player
        Cooldown
    };

    VehicleService();

    // The vehicles' entities, keyed by their owners' entities.
    const ByPlayer& VehicleByPlayer() const { return Owned(); }

    // Seconds until the local player may request another vehicle; not positive if he may do so at once.
    float VehicleCooldown() const;

    // --- The local player's vehicle ---

    // Also false while there is no local player.
    bool LocalPlayerHasVehicle() const { return LocalPlayerHasProperty(); }

    // Requests a vehicle on the street in front of the player, in place of his present one. Succeeds at once
    // if he already has this vehicle. Cancelled if he leaves the world.
    Engine::Task<VehicleSpawnResponse> RequestSpawn(Engine::Ref<VehicleItem> item);

    // Throws KeyNotFoundError if the player has no vehicle, InvalidOperationError if there is no player.
    const EntityId& GetLocalVehicle() const { return PropertyOfLocalPlayer(); }

    // Throws KeyNotFoundError if the player has no vehicle, InvalidOperationError if there is no player.
    void RequestDestroy() const;

    // Toggles the lock.
    // Throws KeyNotFoundError if the player has no vehicle, InvalidOperationError if there is no player.
    void RequestLockCar() const { RequestLockChange(); }

    // --- Registration of vehicles ---

    void AddVehicle(const EntityId& owner, const EntityId& vehicle) { Add(owner, vehicle); }

    void RemoveVehicle(const EntityId& owner) { Remove(owner); }

    OwnershipEvent& VehicleAdded() { return Added(); }

    // Raised while the vehicle is still known.
    OwnershipEvent& VehicleRemoved() { return Removed(); }

    // Creates the object of a vehicle that the server has announced.
    Engine::Task<Engine::Ref<Entities::EntityActor>> CreateVehicleItem(const Engine::Ref<VehicleItem>& item,
        const Engine::Ref<Entities::EntitySystem>& system, const EntityId& id);

    Engine::Task<Engine::Ref<Entities::EntityActor>> CreateItem(Engine::Ref<VehicleItem> item,
        Engine::Ref<Entities::EntitySystem> entities, EntityId entityId) override {
        return CreateVehicleItem(item, entities, entityId);
    }

private:
    // The point of the street in front of this body, or none.
    std::optional<Engine::Vector3> FindStreet(const Engine::Transform& body);

    std::array<Engine::RaycastHit, 15> _hits;
    double _lastSpawnedVehicleTime;
};

}
