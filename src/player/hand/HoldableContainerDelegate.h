#pragma once

#include "avatar/view/CharacterView.h"
#include "session/features/EntityItemFeature.h"
#include "session/features/HoldableFeature.h"
#include "session/features/ModeFeature.h"
#include "world/entities/components/HoldableComponent.h"
#include "world/entities/components/ModeComponent.h"
#include "world/entities/components/SlotComponent.h"
#include "world/entities/EntitySystem.h"
#include "world/items/WeaponItem.h"

namespace Quenlow::Zimbary::Gameplay::Holdables {

// An avatar's hand. The hand is an entity that each client creates when the avatar is ready, and that the
// server fills and empties. The avatar shows the held thing and its use.
//
// The local player's hand also sends requests to the server; things change only with the server's answer. If
// the hand is not available, a toast says so.
class HoldableContainerDelegate final : public Engine::Counted {
public:
    using EntityId = Entities::EntityId;
    using State = ItemSystem::Holdables::HoldableStateDescription;
    using WeaponRef = Engine::Ref<ItemSystem::Weapon::WeaponItem>;

    // The hand's entity id is "owner+suffix".
    HoldableContainerDelegate(const EntityId& owner, const std::string& suffix,
        Avatar::CharacterView& characterView, Engine::Ref<Server::Features::HoldableFeature> holdableFeature,
        Engine::Ref<Server::Features::EntityItemFeature> entityItemFeature,
        Engine::Ref<Server::Features::ModeFeature> modeFeature, bool isLocalPlayer);

    const EntityId& SlotId() const { return _slotId; }

    // --- State, as the server reports it ---

    // The held entity, or none.
    std::optional<EntityId> TryGetHeld() const;

    bool IsHoldingSomething() const { return TryGetHeld().has_value(); }

    // Whether the avatar already shows a thing of this item in its hand.
    bool IsHolding(int itemId) const { return _held && _held->Holdable->Item->Id() == itemId; }

    // Raised with the weapon when the hand has taken one, and with none when it has taken another thing or is
    // empty.
    Engine::EventPort<void(const WeaponRef&)>& WeaponChanged() { return _weaponChanged; }

    // --- Requests ---

    // Requests a new thing of this item. If it is not overridable, it stays in the hand until it is destroyed
    // by force. Returns the request's number for TakeBack, or 0 if the hand is not available.
    int Hold(int itemId, bool overridable);

    // Requests a thing that exists in the world.
    void Hold(const EntityId& entity);

    // Puts the thing down, facing the camera's direction. Throws InvalidOperationError if the hand is empty.
    void Release(const Engine::Vector3& worldPosition);

    // Throws InvalidOperationError if the hand is empty.
    void DestroyHoldable(bool force);

    // Removes what a call of Hold has brought, or will still bring, and makes the hand available. Does
    // nothing if the player has requested something else since.
    void TakeBack(int request);

    // Requests a state for the held thing; null is the first state. Does nothing if the hand is empty. Throws
    // InvalidOperationError if the state belongs to another item.
    void SetState(const State* state);

    // Like SetState, but the state is shown without waiting for the server's answer.
    void SetStateImmediate(const State* state);

private:
    using ExitState = AnimatorExtras::AOverrideExitState<Animation::PlayerOverrideTypes>;

    struct HoldContext {
        EntityId Id;
        Engine::Ref<Entities::Components::HoldableComponent> Holdable;
        Engine::Ref<Entities::Components::ModeComponent> Mode;
    };

    // The record of a call of Hold, for TakeBack. ItemId is 0 if a thing that exists in the world was
    // requested.
    struct Request {
        int Number = 0;
        int ItemId = 0;
        bool IsTakenBack = false;
    };

    bool CanOverrideCurrent() const;
    int IndexOf(const State* state) const;

    void OnAvatarReady();
    void OnOccupantChanged(const std::optional<EntityId>& placeable);
    Engine::Task<> ShowHeld(EntityId placeable);
    // A negative index resets the hand's animations. Completes when the state's animation ends, or at once if
    // it loops.
    Engine::Task<> ApplyState(int index);
    void ApplyHoldStance(Animation::PlayerOverrideTypes category);
    void ResetAnimations();
    void OnUseEnded(ExitState& state);

    const EntityId _slotId;
    const Engine::Handle<Avatar::CharacterView> _characterView;
    const Engine::Ref<Animation::PlayerAnimatorWrapper> _animator;
    const Engine::Ref<Server::Features::HoldableFeature> _holdableFeature;
    const Engine::Ref<Server::Features::EntityItemFeature> _entityItemFeature;
    const Engine::Ref<Server::Features::ModeFeature> _modeFeature;
    const Engine::Ref<Entities::EntitySystem> _entitySystem;
    const bool _isLocalPlayer;
    // None until the avatar is ready.
    Engine::Ref<Entities::Components::SlotComponent> _slot;
    // The thing that the avatar shows. The slot may already have another one.
    std::optional<HoldContext> _held;
    // The animator layer for the present hold stance.
    Animation::PlayerOverrideTypes _currentAvatarMaskType{};
    bool _canOverrideCurrent = true;
    // Completes when the present use animation ends.
    Engine::TaskSource<> _useEnd;
    // Counts changes of the occupant, so that a thing that loads slowly is not shown if the hand has changed
    // since.
    int _changes = 0;
    Engine::Event<void(const WeaponRef&)> _weaponChanged;
    Request _latestRequest;
};

}
