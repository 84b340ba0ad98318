#pragma once

#include "engine/graphics/Renderer.h"
#include "player/players/PlayerService.h"
#include "things/property/Lockable.h"
#include "things/property/Movable.h"
#include "things/slots/SlotController.h"
#include "things/vehicles/driving/AVehicleController.h"
#include "things/vehicles/OwnableVehicle.h"
#include "world/entities/AColorableView.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

using Entities::EntityId;

// A vehicle in the world, on the root of its object beside a collider. It offers its free seats to players
// who tap it, and gives the player in the driver's seat control of it.
class Vehicle final : public Entities::AColorableView,
                      public Entities::Clickable::AClickableEntity,
                      public Entities::IEntityPartController,
                      public Engine::IDisposable {
public:
    static constexpr const char* TOAST_VEHICLE_IS_LOCKED = "ToastVehicleIsLocked";
    static constexpr const char* TOAST_YOUR_VEHICLE_LOCKED = "ToastYourVehicleLocked";
    static constexpr const char* TOAST_YOUR_VEHICLE_UNLOCKED = "ToastYourVehicleUnlocked";

    using Command = Engine::Ref<Entities::Clickable::SerializedInteractionCommand>;

    // The renderers that take the vehicle's colour.
    std::vector<Engine::Handle<Engine::Renderer>> _renderers;
    // Its label has a placeholder for the seat's number.
    Command _sitCommand;
    Command _driveCommand;
    Engine::Handle<Entities::Behaviours::EntityBehaviour> _entity;
    Engine::Handle<SlotSystem::SlotController> _driverSlotController;
    // Parts that are entities of their own, the seats among them.
    std::vector<Engine::Handle<Engine::SceneNode>> _ownableEntities;
    // The passengers' seats.
    std::vector<Engine::Handle<SlotSystem::SlotController>> _sitSlotControllers;
    // None for a vehicle that can't drive.
    Engine::Handle<AVehicleController> _vehicleController;
    Engine::Handle<Entities::Behaviours::Movable> _movable;
    Engine::Handle<Entities::Behaviours::OwnableVehicle> _ownableVehicle;
    Engine::Handle<Entities::Behaviours::Lockable> _lockable;

    bool Locked() const { return _lockable->Locked(); }

    EntityId Id() const { return _entity->Id(); }

    // Whether this entity occupies one of the seats.
    bool Carries(const EntityId& occupant) const;

    void SetColor(const Engine::Color& color) override;

    // The commands to drive and to sit on each free seat; none while the vehicle is locked.
    std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> Commands() override;

    // Moves all occupants out before the vehicle is removed.
    void Dispose() override;

    void Initialize(Entities::EntityActor& entity) override {
        entity.Removed().Subscribe(this, &Vehicle::Dispose);
        entity.GetComponent<Entities::Components::TransformComponent>()->AnythingChanged().Subscribe(
            this, &Vehicle::OnTransformChanged);
    }

    void OnStarted() override;
    void OnDestroyed() override;

private:
    using Player = Engine::Ref<Gameplay::Player::APlayerController>;
    using OptionalId = SlotSystem::SlotController::OptionalId;

    void AddSeatCommand(const Command& command, SlotSystem::SlotController& seat,
        const Entities::Clickable::MetadataList& metadata);
    // The vehicle may have been locked since the seat was offered, and a house may have been built around it.
    void Enter(SlotSystem::SlotController& seat) const;

    void OnDriverChanged(const OptionalId& driver);
    // A player may be announced only after he has taken the driver's seat.
    void OnPlayerAdded(const Player& player);
    // Moves the vehicle to where its last driver has left it. The samples of his drive end a little earlier.
    void OnTransformChanged(const Engine::Counted& source);
    // Another driver's last steps before he got in may still be on their way, for at most this many seconds.
    // The vehicle must not follow them.
    void StartDriving(const Player& driver, double longestDelay);
    Engine::Task<> FollowDriver(
        Engine::Ref<Gameplay::Player::RemotePlayerController> driver, double longestDelay);
    void StopDriving();
    void OnLockChanged(const bool& isLocked) const;

    std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> _listOfCommands;
    Player _lastOccupant;
};

}
