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

// A vehicle in the world. It stands on the root, beside a collider, and offers its seats to whoever taps it;
// whoever takes the driver's seat gets the wheel.
class Vehicle final : public Entities::AColorableView,
                      public Entities::Clickable::AClickableEntity,
                      public Entities::IEntityPartController,
                      public Engine::IDisposable {
public:
    static constexpr const char* TOAST_VEHICLE_IS_LOCKED = "ToastVehicleIsLocked";
    static constexpr const char* TOAST_YOUR_VEHICLE_LOCKED = "ToastYourVehicleLocked";
    static constexpr const char* TOAST_YOUR_VEHICLE_UNLOCKED = "ToastYourVehicleUnlocked";

    using Command = Engine::Ref<Entities::Clickable::SerializedInteractionCommand>;

    // What takes the vehicle's colour.
    std::vector<Engine::Handle<Engine::Renderer>> _renderers;
    // Its label has a place for the seat's number.
    Command _sitCommand;
    Command _driveCommand;
    Engine::Handle<Entities::Behaviours::EntityBehaviour> _entity;
    Engine::Handle<SlotSystem::SlotController> _driverSlotController;
    // Parts that are entities of their own, the seats among them.
    std::vector<Engine::Handle<Engine::SceneNode>> _ownableEntities;
    // For passengers.
    std::vector<Engine::Handle<SlotSystem::SlotController>> _sitSlotControllers;
    // None for a vehicle that stays where it is.
    Engine::Handle<AVehicleController> _vehicleController;
    Engine::Handle<Entities::Behaviours::Movable> _movable;
    Engine::Handle<Entities::Behaviours::OwnableVehicle> _ownableVehicle;
    Engine::Handle<Entities::Behaviours::Lockable> _lockable;

    bool Locked() const { return _lockable->Locked(); }

    EntityId Id() const { return _entity->Id(); }

    // Whether this entity sits in it.
    bool Carries(const EntityId& occupant) const;

    void SetColor(const Engine::Color& color) override;

    // To drive and to sit on each seat that is free. While it is locked, it only says so.
    std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> Commands() override;

    // The vehicle is about to go: brings out who sits in it.
    void Dispose() override;

    void Initialize(Entities::EntityActor& entity) override {
        entity.Removed().Subscribe(this, &Vehicle::Dispose);
    }

    void OnStarted() override;
    void OnDestroyed() override;

private:
    using Player = Engine::Ref<Gameplay::Player::APlayerController>;
    using OptionalId = SlotSystem::SlotController::OptionalId;

    void Offer(const Command& command, SlotSystem::SlotController& seat,
        const Entities::Clickable::MetadataList& metadata);

    void OnDriverChanged(const OptionalId& driver);
    // Somebody may have taken the wheel before he was there.
    void OnPlayerAdded(const Player& player);
    void StartDriving(const Player& driver);
    void StopDriving();
    void OnLockChanged(const bool& isLocked) const;

    std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> _listOfCommands;
    Player _lastOccupant;
};

}
