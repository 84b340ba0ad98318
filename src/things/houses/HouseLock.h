#pragma once

#include "engine/physics/Collider.h"
#include "things/switches/CommandBasedToggle.h"
#include "world/entities/components/LockableComponent.h"
#include "world/entities/components/PublicOwnerComponent.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary::Gameplay::Player {
class PlayerService;
}

namespace Quenlow::Zimbary::Gameplay::House {

// Keeps people out of a locked house: closes the exterior doors, disables their commands and blocks the
// entrances. Taps pass through walls, so it also refuses the commands of all things in the rooms to players
// outside. Whoever is inside can still leave: a tap on the exterior door before him takes him out. Whoever
// gets in all the same, as out of a car that sticks in a wall, is moved out. Doors only react to changes of
// the lock, so the template must be an unlocked house.
class HouseLock final : public Engine::Component,
                        public Entities::IEntityPartController,
                        public Entities::Clickable::ICommandGuard {
public:
    // Colliders that block the entrances. Disabled in the template.
    std::vector<Engine::Handle<Engine::Collider>> _locks;
    std::vector<Engine::Handle<WorldInteractions::CommandBasedToggle>> _exteriorDoors;

    // The house's entity.
    const Entities::EntityId& Id() const { return _id; }

    Entities::Clickable::FilterStatus GetStatus(const Engine::Component& thing) const override {
        return GetStatusAt(thing.Transform().Position());
    }

    // For things that are no part of a house, but may be in its rooms: asks the locks of all houses.
    static Entities::Clickable::FilterStatus GetStatusInHouses(const Engine::Vector3& place);

    void Initialize(Entities::EntityActor& actor) override;
    void OnCreated() override;
    void OnFrame() override;

private:
    static constexpr const char* TOAST_HOUSE_IS_LOCKED = "ToastHouseIsLocked";
    static constexpr const char* TOAST_YOUR_HOUSE_LOCKED = "ToastYourHouseLocked";
    static constexpr const char* TOAST_YOUR_HOUSE_UNLOCKED = "ToastYourHouseUnlocked";

    // By his place: a player who has sat down through a window has touched no trigger.
    bool IsLocalPlayerInside() const;
    // Or on another seat that doesn't belong to the house.
    bool IsLocalPlayerInCar() const;
    // Whether the local player can use a thing at this place.
    Entities::Clickable::FilterStatus GetStatusAt(const Engine::Vector3& place) const;
    void OnLockChanged(const bool& isLocked);
    bool IsOwnedByLocalPlayer() const;
    // Whether the local player is inside, but too far from this door to open it by hand.
    bool IsAcrossTheRoom(const WorldInteractions::CommandBasedToggle& door) const;
    void CommandDisabled();
    void ShowRefusal();

    Entities::EntityId _id;
    Engine::Ref<Entities::Components::LockableComponent> _lockComponent;
    Engine::Ref<Entities::Components::PublicOwnerComponent> _owner;
    Engine::Handle<Player::PlayerService> _playerService;
    // Whether the local player was inside in the last frame, or before he got into a car.
    bool _wasInside = false;
};

}
