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

// An avatar's hand. It is an entity of its own, which each client makes for itself once the avatar is ready,
// and which the server fills and empties. The avatar shows what that holds and what is done with it.
//
// The local player's hand also asks the server for things. What it asks for comes with the server's answer,
// and not before. Where the hand can't do something now, a toast says so.
class HoldableContainerDelegate final : public Engine::Counted {
public:
    using EntityId = Entities::EntityId;
    using State = ItemSystem::Holdables::HoldableStateDescription;
    using WeaponRef = Engine::Ref<ItemSystem::Weapon::WeaponItem>;

    // The hand gets the id "owner+suffix".
    HoldableContainerDelegate(const EntityId& owner, const std::string& suffix,
        Avatar::CharacterView& characterView, Engine::Ref<Server::Features::HoldableFeature> holdableFeature,
        Engine::Ref<Server::Features::EntityItemFeature> entityItemFeature,
        Engine::Ref<Server::Features::ModeFeature> modeFeature, bool isLocalPlayer);

    const EntityId& SlotId() const { return _slotId; }

    // --- What the server says ---

    // What lies in the hand, or none.
    std::optional<EntityId> TryGetHeld() const;

    bool IsHoldingSomething() const { return TryGetHeld().has_value(); }

    // Whether the avatar has a thing of this item in the hand already.
    bool IsHolding(int itemId) const { return _held && _held->Holdable->Item->Id() == itemId; }

    // The hand has taken a weapon; or something else or nothing, which gives none.
    Engine::EventPort<void(const WeaponRef&)>& WeaponChanged() { return _weaponChanged; }

    // --- What the player wants ---

    // Takes a new thing of this item. One that can't be overridden stays until it is destroyed by force.
    void Hold(int itemId, bool overridable);

    // Takes a thing that lies in the world.
    void Hold(const EntityId& entity);

    // Puts the thing down, turned as the camera looks. Throws InvalidOperationError if there is none.
    void Release(const Engine::Vector3& worldPosition);

    // Throws InvalidOperationError if the hand is empty.
    void DestroyHoldable(bool force);

    // Asks for a state of the thing in the hand; null is the first one. Does nothing with an empty hand;
    // throws InvalidOperationError for a state of another item.
    void SetState(const State* state);

    // The same, but the player need not wait for the answer to see it.
    void SetStateImmediate(const State* state);

private:
    using ExitState = AnimatorExtras::AOverrideExitState<Animation::PlayerOverrideTypes>;

    struct HoldContext {
        EntityId Id;
        Engine::Ref<Entities::Components::HoldableComponent> Holdable;
        Engine::Ref<Entities::Components::ModeComponent> Mode;
    };

    bool CanOverrideCurrent() const;
    int IndexOf(const State* state) const;

    void OnAvatarReady();
    void OnOccupantChanged(const std::optional<EntityId>& placeable);
    Engine::Task<> Take(EntityId placeable);
    // Below 0 nothing is done or held. Ends with the movement, unless that goes on for ever.
    Engine::Task<> ApplyState(int index);
    void HoldWith(Animation::PlayerOverrideTypes category);
    void HoldNothing();
    void OnUseLeft(ExitState& state);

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
    // What the avatar shows; the slot may be ahead of it.
    std::optional<HoldContext> _held;
    // The layer that holds the thing.
    Animation::PlayerOverrideTypes _currentAvatarMaskType{};
    bool _canOverrideCurrent = true;
    // For whoever waits for the end of a movement.
    Engine::TaskSource<> _useLeft;
    // How often the occupant has changed, so that a thing that loads slowly gets into no hand that has moved
    // on.
    int _changes = 0;
    Engine::Event<void(const WeaponRef&)> _weaponChanged;
};

}
