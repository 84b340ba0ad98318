#pragma once

#include "physics/Physics.h"
#include "things/property/APropertyService.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

using Entities::EntityId;
using ItemSystem::Vehicles::VehicleItem;

// The vehicles in the world: who has which one out, and what the local player wants of his. A service.
class VehicleService final : public Entities::APropertyService, public Entities::IItemSpawner<VehicleItem> {
public:
    // In seconds, between two requests that were sent.
    static constexpr float VEHICLE_SPAWN_COOLDOWN_TIME = 20;

    enum class VehicleSpawnResponse : int {
        Success,
        InvalidArea, // there is no street before the player
        Cooldown
    };

    VehicleService();

    // By the owner's entity.
    const ByPlayer& VehicleByPlayer() const { return Owned(); }

    // How many seconds the next vehicle has to wait; not positive if it hasn't.
    float VehicleCooldown() const;

    // --- The local player's. Each throws InvalidOperationError while there is no local player ---

    // Asks for a vehicle on the street before him, in place of the one that he has. That one again is there
    // already.
    Engine::Task<VehicleSpawnResponse> RequestSpawn(Engine::Ref<VehicleItem> item);

    // These three throw KeyNotFoundError if he has none.
    const EntityId& GetLocalVehicle() const { return OfLocalPlayer(); }

    void RequestDestroy() const;

    // Locks it, or unlocks it if it is locked.
    void RequestLockCar() const { RequestLockChange(); }

    // --- For the vehicles ---

    void AddVehicle(const EntityId& owner, const EntityId& vehicle) { Add(owner, vehicle); }

    void RemoveVehicle(const EntityId& owner) { Remove(owner); }

    OwnershipEvent& VehicleAdded() { return Added(); }

    // Raised while the vehicle is still known.
    OwnershipEvent& VehicleRemoved() { return Removed(); }

    // Makes the object of a vehicle that the server has announced.
    Engine::Task<Engine::Ref<Entities::EntityActor>> CreateVehicleItem(const Engine::Ref<VehicleItem>& item,
        const Engine::Ref<Entities::EntitySystem>& system, const EntityId& id);

    Engine::Task<Engine::Ref<Entities::EntityActor>> CreateItem(Engine::Ref<VehicleItem> item,
        Engine::Ref<Entities::EntitySystem> entities, EntityId entityId) override {
        return CreateVehicleItem(item, entities, entityId);
    }

private:
    // Where a vehicle can be put down before this body, or none.
    std::optional<Engine::Vector3> FindStreet(const Engine::Transform& body);

    std::array<Engine::RaycastHit, 15> _hits;
    double _lastSpawnedVehicleTime;
};

}
