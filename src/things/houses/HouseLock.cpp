#include "things/houses/HouseLock.h"

#include "engine/scene/Scene.h"
#include "player/click/IWorldClick.h"
#include "player/players/PlayerService.h"
#include "things/houses/House.h"
#include "ui/toasts/ToastService.h"

#include <limits>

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
    // From across the room, a tap is rather meant for something in front of the door.
    const auto last = Make<Entities::Clickable::SerializedInteractionCommand>();
    last->_label = {TOAST_HOUSE_IS_LOCKED, "This House is locked!"};
    last->_sortOrder = std::numeric_limits<int>::min();
    for (const Handle<CommandBasedToggle>& door : _exteriorDoors) {
        door->OnDisabledCommand().Subscribe(this, [this, door, last] {
            const bool isFar = IsAcrossTheRoom(*door);
            ServiceLocator::Get<InputSystem::WorldClick::Data::IWorldClick>()->Refuse(
                isFar ? last : door->_command, door->CurrentCollisionData(),
                {this, isFar ? &HouseLock::ShowRefusal : &HouseLock::CommandDisabled});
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

bool HouseLock::IsLocalPlayerInside() const {
    // The rooms begin slightly above the floor.
    constexpr float Knees = 0.3f;
    const auto& player = _playerService->TryGetLocalPlayer();
    return player && player->Root() &&
           Get<House>()->_tracker->Holds(player->Root()->Transform().ToWorld({0, Knees, 0}));
}

bool HouseLock::IsLocalPlayerInCar() const {
    const auto& player = _playerService->TryGetLocalPlayer();
    return player && player->Root() && player->Root()->Parent() && !player->Root()->IsBelow(Node());
}

void HouseLock::OnFrame() {
    // A car may pass through the house while its driver's connection is slow. Only where he gets out counts.
    if (!_lockComponent || IsLocalPlayerInCar())
        return;
    const bool isInside = IsLocalPlayerInside();
    if (isInside && !_wasInside && _lockComponent->Lock())
        Get<House>()->ClearSite();
    _wasInside = isInside;
}

Entities::Clickable::FilterStatus HouseLock::GetStatusAt(const Vector3& place) const {
    if (!_lockComponent->Lock() || IsLocalPlayerInside() || !Get<House>()->_tracker->Holds(place))
        return Entities::Clickable::FilterStatus::Valid();
    return Entities::Clickable::FilterStatus::Invalid({TOAST_HOUSE_IS_LOCKED, "This House is locked!"}, {});
}

Entities::Clickable::FilterStatus HouseLock::GetStatusInHouses(const Vector3& place) {
    for (const auto& house : FindAll<HouseLock>()) {
        const auto status = house->GetStatusAt(place);
        if (!status.IsValid())
            return status;
    }
    return Entities::Clickable::FilterStatus::Valid();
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
        ShowRefusal();
}

void HouseLock::ShowRefusal() {
    ShowToast(DefaultToastType::Error, TOAST_HOUSE_IS_LOCKED, "This House is locked!");
}

}
