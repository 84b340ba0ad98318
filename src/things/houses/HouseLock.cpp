#include "things/houses/HouseLock.h"

#include "player/click/IWorldClick.h"
#include "player/players/PlayerService.h"
#include "things/houses/House.h"
#include "ui/toasts/ToastService.h"

namespace Quenlow::Zimbary::Gameplay::House {

using namespace Engine;
using ToastSystem::DefaultToastType;
using Utils::ServiceLocator;
using WorldInteractions::CommandBasedToggle;

namespace {

void ShowToast(DefaultToastType type, const char* key, const char* fallback) {
    ServiceLocator::Get<ToastSystem::ToastService>()->ShowToast(type, {key, fallback});
}

}

void HouseLock::OnCreated() {
    for (const Handle<CommandBasedToggle>& door : _exteriorDoors) {
        door->OnDisabledCommand().Subscribe(this, [this, door] {
            // The tap is meant for something in front of the door.
            if (IsAcrossTheRoom(*door))
                return;
            ServiceLocator::Get<InputSystem::WorldClick::Data::IWorldClick>()->Refuse(
                door->_command, door->CurrentCollisionData(), {this, &HouseLock::CommandDisabled});
        });
    }
}

void HouseLock::Initialize(Entities::EntityActor& actor) {
    _id = actor.Id();
    _lockComponent = actor.GetComponent<Entities::Components::LockableComponent>();
    _lockComponent->LockChanged().Subscribe(this, &HouseLock::OnLockChanged);
    _owner = actor.GetComponent<Entities::Components::PublicOwnerComponent>();
    _playerService = ServiceLocator::Get<Player::PlayerService>();
}

bool HouseLock::IsOwnedByLocalPlayer() const {
    const auto& localPlayer = _playerService->TryGetLocalPlayer();
    return localPlayer && _owner->Owner() == localPlayer->Entity()->Id();
}

Entities::Clickable::FilterStatus HouseLock::GetStatus(const Component& thing) const {
    const OutsideEntityTracker& rooms = *Get<House>()->_tracker;
    if (!_lockComponent->Lock() || rooms.LocalPlayerIsInside() || !rooms.Holds(thing.Transform().Position()))
        return Entities::Clickable::FilterStatus::Valid();
    return Entities::Clickable::FilterStatus::Invalid({TOAST_HOUSE_IS_LOCKED, "This House is locked!"}, {});
}

bool HouseLock::IsAcrossTheRoom(const CommandBasedToggle& door) const {
    // From the hinges.
    constexpr float Reach = 2;
    return Get<House>()->_tracker->LocalPlayerIsInside() &&
           Distance(_playerService->GetLocalPlayer()->Root()->Transform().Position(),
               door.Transform().Position()) > Reach;
}

void HouseLock::OnLockChanged(const bool& isLocked) {
    if (IsOwnedByLocalPlayer()) {
        if (isLocked)
            ShowToast(DefaultToastType::Default, TOAST_YOUR_HOUSE_LOCKED, "Your House is locked!");
        else
            ShowToast(DefaultToastType::Default, TOAST_YOUR_HOUSE_UNLOCKED, "Your House is unlocked!");
    }
    for (const Handle<Collider>& lock : _locks)
        lock->SetEnabled(isLocked);
    for (const Handle<CommandBasedToggle>& door : _exteriorDoors) {
        if (isLocked)
            door->SetToggleState(0);
        door->Enabled = !isLocked;
    }
}

void HouseLock::CommandDisabled() {
    if (!Get<House>()->LetOut())
        ShowToast(DefaultToastType::Error, TOAST_HOUSE_IS_LOCKED, "This House is locked!");
}

}
