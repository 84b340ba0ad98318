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

// Keeps people out of a locked house: closes its doors, which can't be opened then. Only changes of the lock
// are told, so the template is that of an open house.
class HouseLock final : public Engine::Component, public Entities::IEntityPartController {
public:
    // They stand in the entrances. Off in the template.
    std::vector<Engine::Handle<Engine::Collider>> _locks;
    std::vector<Engine::Handle<WorldInteractions::CommandBasedToggle>> _exteriorDoors;

    // Of the house.
    const Entities::EntityId& Id() const { return _id; }

    void Initialize(Entities::EntityActor& actor) override;
    void OnCreated() override;

private:
    static constexpr const char* TOAST_HOUSE_IS_LOCKED = "ToastHouseIsLocked";
    static constexpr const char* TOAST_YOUR_HOUSE_LOCKED = "ToastYourHouseLocked";
    static constexpr const char* TOAST_YOUR_HOUSE_UNLOCKED = "ToastYourHouseUnlocked";

    void OnLockChanged(const bool& isLocked);
    bool IsOwnedByLocalPlayer() const;
    void CommandDisabled();

    Entities::EntityId _id;
    Engine::Ref<Entities::Components::LockableComponent> _lockComponent;
    Engine::Ref<Entities::Components::PublicOwnerComponent> _owner;
    Engine::Handle<Player::PlayerService> _playerService;
};

}
