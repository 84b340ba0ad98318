#include "player/hand/HoldableContainerDelegate.h"

#include "audio/AudioServiceExtensions.h"
#include "engine/graphics/Camera.h"
#include "player/hand/HotBarModelService.h"
#include "ui/toasts/ToastService.h"
#include "world/entities/behaviours/EntityBehaviour.h"

namespace Quenlow::Zimbary::Gameplay::Holdables {

using namespace Engine;
using namespace Entities::Components;
using Animation::PlayerOverrideTypes;
using Entities::EntitySystem;
using Entities::Behaviours::EntityBehaviour;
using ItemSystem::Holdables::HoldableItem;
using ItemSystem::Weapon::WeaponItem;
using Utils::ServiceLocator;

HoldableContainerDelegate::HoldableContainerDelegate(const EntityId& owner, const std::string& suffix,
    Avatar::CharacterView& characterView, Ref<Server::Features::HoldableFeature> holdableFeature,
    Ref<Server::Features::EntityItemFeature> entityItemFeature,
    Ref<Server::Features::ModeFeature> modeFeature, bool isLocalPlayer)
    : _slotId(owner.ToString() + "+" + suffix)
    , _characterView(characterView)
    , _animator(&characterView.AnimatorWrapper())
    , _holdableFeature(std::move(holdableFeature))
    , _entityItemFeature(std::move(entityItemFeature))
    , _modeFeature(std::move(modeFeature))
    , _entitySystem(ServiceLocator::Get<EntitySystem>())
    , _isLocalPlayer(isLocalPlayer) {
    characterView.OnAvatarReady().Subscribe(this, &HoldableContainerDelegate::OnAvatarReady);
    _animator->RegisterStateExitListener(
        PlayerOverrideTypes::HoldableUse, {this, &HoldableContainerDelegate::OnUseEnded});
}

// --- Requests ---

bool HoldableContainerDelegate::CanOverrideCurrent() const {
    if (!_canOverrideCurrent) {
        ServiceLocator::Get<ToastSystem::ToastService>()->ShowToast(ToastSystem::DefaultToastType::Default,
            Localization::LocalizationKey("InvalidOperation", "Can't do it right now!"));
    }
    return _canOverrideCurrent;
}

int HoldableContainerDelegate::Hold(int itemId, bool overridable) {
    if (!CanOverrideCurrent())
        return 0;
    _canOverrideCurrent = overridable;
    _latestRequest = {_latestRequest.Number + 1, itemId};
    _holdableFeature->SendHoldEntity(itemId, _slotId);
    return _latestRequest.Number;
}

void HoldableContainerDelegate::Hold(const EntityId& entity) {
    if (!CanOverrideCurrent())
        return;
    _latestRequest = {_latestRequest.Number + 1};
    _holdableFeature->SendHoldExistingEntity(entity, _slotId);
}

void HoldableContainerDelegate::TakeBack(int request) {
    if (request != _latestRequest.Number)
        return;
    _canOverrideCurrent = true;
    _latestRequest.IsTakenBack = true;
    if (IsHolding(_latestRequest.ItemId))
        _entityItemFeature->SendDestroy(_held->Id, _slotId);
}

void HoldableContainerDelegate::Release(const Vector3& worldPosition) {
    if (!CanOverrideCurrent())
        return;
    const std::optional<EntityId> held = TryGetHeld();
    if (!_held || !held)
        throw InvalidOperationError("Attempted to release while holding nothing");
    const Vector3 turn = ToEuler(FromTo(Axis::Forward, Camera::Main()->Transform().Forward()));
    _holdableFeature->SendDropEntity(*held, _slotId, worldPosition, {0, turn.y, 0});
}

void HoldableContainerDelegate::DestroyHoldable(bool force) {
    if (!force && !CanOverrideCurrent())
        return;
    _canOverrideCurrent = true;
    const std::optional<EntityId> held = TryGetHeld();
    if (!_held || !held)
        throw InvalidOperationError("Attempted to destroy holdable while holding nothing");
    _entityItemFeature->SendDestroy(*held, _slotId);
}

void HoldableContainerDelegate::SetState(const State* state) {
    if (_held)
        _modeFeature->SendModeChange(_held->Id, IndexOf(state));
}

void HoldableContainerDelegate::SetStateImmediate(const State* state) {
    if (!_held)
        return;
    const int index = IndexOf(state);
    // Copied, because handlers of the message may change the hand.
    const EntityId held = _held->Id;
    _entitySystem->Dispatcher().Dispatch(Make<Entities::Messages::ModeMessage>(held, index));
    _modeFeature->SendModeChange(held, index);
}

int HoldableContainerDelegate::IndexOf(const State* state) const {
    if (!state)
        return 0;
    const std::vector<State>& states = _held->Holdable->Item->States;
    for (std::size_t i = 0; i < states.size(); ++i) {
        if (&states[i] == state)
            return static_cast<int>(i);
    }
    throw InvalidOperationError("State is not valid for current held item");
}

// --- State, as the server reports it ---

std::optional<HoldableContainerDelegate::EntityId> HoldableContainerDelegate::TryGetHeld() const {
    return _slot ? _slot->Occupant() : std::nullopt;
}

void HoldableContainerDelegate::OnAvatarReady() {
    if (_slot || !_characterView->HoldableSlot())
        return; // The hand exists already, or this avatar has none.
    // CreateOn registers the entity before its first suspension.
    EntityBehaviour::CreateOn(_slotId, _characterView->HoldableSlot()->Node()).Forget();
    _slot = _entitySystem->Get(_slotId)->GetComponent<SlotComponent>();
    _slot->OccupantChanged().Subscribe(this, &HoldableContainerDelegate::OnOccupantChanged);
    OnOccupantChanged(_slot->Occupant());
}

void HoldableContainerDelegate::OnOccupantChanged(const std::optional<EntityId>& placeable) {
    ++_changes;
    if (_held) {
        _held->Mode->ModeChanged().Remove({this, &HoldableContainerDelegate::ApplyState});
        const Ref<HoldableItem>& item = _held->Holdable->Item;
        if (_isLocalPlayer && !item->Cloneable)
            ServiceLocator::Get<HotBar::HotBarModelService>()->Delete(*item);
    }
    if (placeable) {
        ShowHeld(*placeable).Forget();
        return;
    }
    _held.reset();
    ResetAnimations();
    _weaponChanged.Raise(nullptr);
}

Task<> HoldableContainerDelegate::ShowHeld(EntityId placeable) {
    const int change = _changes;
    const Ref<HoldableComponent> holdable =
        co_await _entitySystem->WaitForComponent<HoldableComponent>(placeable);
    if (change != _changes || !_characterView)
        co_return;
    const Ref<HoldableItem>& item = holdable->Item;
    if (_latestRequest.IsTakenBack && item->Id() == _latestRequest.ItemId) {
        _entityItemFeature->SendDestroy(placeable, _slotId);
        co_return;
    }
    if (_held)
        _animator->ResetOverrideParameter(_currentAvatarMaskType);
    _weaponChanged.Raise(WeaponRef(dynamic_cast<WeaponItem*>(item.Get())));
    _held = {placeable, holdable, _entitySystem->Get(placeable)->GetComponent<ModeComponent>()};
    _animator->ResetOverrideParameter(PlayerOverrideTypes::HoldableUse);
    ApplyHoldStance(item->States.at(0).HoldableOverrideType());
    _held->Mode->ModeChanged().Add(1, {this, &HoldableContainerDelegate::ApplyState});
    ApplyState(_held->Mode->Mode()).Forget();
}

void HoldableContainerDelegate::ApplyHoldStance(PlayerOverrideTypes category) {
    _currentAvatarMaskType = category;
    _animator->SetOverrideParameter(category, &_held->Holdable->Item->DefaultHoldStance);
}

void HoldableContainerDelegate::ResetAnimations() {
    using enum PlayerOverrideTypes;
    for (const PlayerOverrideTypes layer : {HoldableHoldArm, HoldableHoldUpperBody})
        _animator->SetLayerWeight(layer, 1);
    for (const PlayerOverrideTypes category : {HoldableUse, HoldableHoldArm, HoldableHoldUpperBody})
        _animator->ResetOverrideParameter(category);
}

// This must not be a coroutine: its frame would keep this object alive, and with it the signal that the frame
// waits for.
Task<> HoldableContainerDelegate::ApplyState(int index) {
    if (index < 0 || !_held) {
        ResetAnimations();
        return CompletedTask();
    }
    const HoldableItem& item = *_held->Holdable->Item;
    const ModeComponent& mode = *_held->Mode;
    // Consecutive shots are one continuous animation.
    const bool isNextShot = mode.Mode() == 1 && mode.PreviousMode() == 1;
    if (isNextShot && dynamic_cast<const WeaponItem*>(&item))
        return CompletedTask();
    if (index >= std::ssize(item.States))
        throw ArgumentOutOfRangeError("state");

    const State& state = item.States[index];
    const PlayerOverrideTypes category = state.HoldableOverrideType();
    _characterView->UpdateSlotAttachment(state.SlotAttachment);
    Audio::AudioServiceExtensions::PlayAudioEffect(
        ServiceLocator::Get<QLCore::AudioSystem::AudioService>(), state.Audio, _characterView->Transform())
        .Forget();
    _animator->SetLayerWeight(category, state.PlayerAnimation->LayerWeight());
    if (category != _currentAvatarMaskType) {
        _animator->ResetOverrideParameter(_currentAvatarMaskType);
        ApplyHoldStance(category);
    }
    _animator->SetOverrideParameter(PlayerOverrideTypes::HoldableUse, state.PlayerAnimation.Get());
    const bool isLooping =
        state.PlayerAnimation->Variant() != static_cast<int>(AnimatorExtras::DefaultVariants::Once);
    return isLooping ? CompletedTask() : _useEnd.Task();
}

void HoldableContainerDelegate::OnUseEnded(ExitState& state) {
    if (_held && state.ShouldAutoReset())
        SetState(nullptr);
    std::exchange(_useEnd, {}).TrySetResult();
}

}
