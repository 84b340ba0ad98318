#pragma once

#include "avatar/animation/MovementAnimationModule.h"
#include "avatar/animation/PlayerAnimationEventDispatcher.h"
#include "avatar/animation/PlayerAnimatorWrapper.h"
#include "avatar/assembly/AssembledAvatar.h"
#include "avatar/view/FigureGlide.h"
#include "avatar/view/InteractionProgressBar.h"
#include "avatar/view/PlayerRigging.h"
#include "engine/graphics/DecalProjector.h"
#include "foundation/values/ObservableValue.h"
#include "world/items/AvatarItem.h"
#include "world/items/CustomWalkItem.h"
#include "world/profile/Dna.h"
#include "world/slots/BaseSlot.h"

#include <deque>

namespace Quenlow::Zimbary::Gameplay::Avatar {

// Shows one avatar: dresses it with items, colours it, and gives access to its animator and its hand. It
// decides nothing by itself: players, screens and portraits control it.
//
// The avatar becomes ready some frames after the view. "Deferred" calls that come earlier run in their order
// when OnAvatarReady is raised.
class CharacterView final : public Engine::Component {
public:
    // How many seconds a body waits for its clothes.
    static constexpr double LongestWaitForClothes = 5;

    // Copied below the view if no avatar is there yet.
    Engine::Handle<AvatarAssembly::AssembledAvatar> _avatarTemplate;
    // A round shadow that follows the avatar; may be none.
    Engine::Handle<Engine::SceneNode> _shadow;
    // A projected shadow for the low quality setting, where the engine draws no real shadows; may be none.
    Engine::Handle<Engine::DecalProjector> _shadowDecalProjector;
    Engine::Handle<ActivitySystem::InteractionProgressBar> _interactionProgressBar;
    Engine::Handle<Animation::MovementAnimationModule> _movementAnimationModule;
    // The template of the slot for things in the avatar's hand. None if this avatar never holds anything.
    Engine::Handle<SlotSystem::BaseSlot> _holdableSlotTemplate;
    // The path from the view to each bone that a held thing can be attached to. The slot starts at the first
    // one.
    Engine::OrderedMap<ItemSystem::Holdables::HoldableSlotAttachment, std::string>
        _holdableAttachmentBoneNames;
    // The race for walks that name none.
    std::string _defaultRaceName = "Adam";
    bool _hidden = false;
    Engine::Vector3 _shrinkedSize{0.65f};
    Engine::Vector3 _defaultSize{0.7f};

    Utils::ObservableValue<Engine::Ref<CustomWalk::CustomWalkItem>> CurrentCustomWalk;

    // --- The avatar's parts ---

    // Raised when the avatar has been built for the first time. IsReady is true from then on.
    Engine::EventPort<void()>& OnAvatarReady() { return _onAvatarReady; }

    // Raised when a later build has ended: the avatar wears what was set before.
    Engine::EventPort<void()>& OnAvatarUpdated() { return _onAvatarUpdated; }

    bool IsReady() const { return _isReady; }

    // Whether the avatar wears its clothes, or has waited for them for LongestWaitForClothes.
    bool IsDressed() const { return _isDressed; }

    // None until the avatar is ready.
    const Engine::Handle<Engine::Animator>& Animator() const { return _animator; }

    Animation::PlayerAnimatorWrapper& AnimatorWrapper() const { return *_animatorWrapper; }

    const Engine::Handle<SlotSystem::BaseSlot>& HoldableSlot() const { return _holdableSlot; }

    const Engine::Handle<AvatarSFX::PlayerAnimationEventDispatcher>& PlayerAnimationEventDispatcher() const {
        return _animationEventDispatcher;
    }

    // The offset at which this body sits on a seat.
    Engine::Vector3 AttachmentOffset() const;

    // --- Clothes: changes show after BuildCharacter ---

    // Deferred: puts on exactly these items and ignores ids that are no clothes. If no walk is among them,
    // the current walk stays.
    void EquipItems(std::vector<int> items, bool ignoreCustomWalk = false);
    // Deferred: puts these items on and leaves the others. Ignores walks.
    void ApplyItems(std::vector<int> items);
    void ItemEquipped(const Engine::Ref<ItemSystem::AItem>& item);
    void ItemUnequipped(const ItemSystem::Avatar::AAvatarItemBase& item);

    // None if this view has put nothing into the slot.
    Engine::Ref<ItemSystem::Avatar::AAvatarItemBase> GetCurrentItemOnSlot(std::string_view slot) const {
        return _currentItems.ValueOr(slot, nullptr);
    }

    // Deferred: requests a build of the avatar, which shows the changes of its clothes.
    void BuildCharacter();

    // --- Looks: changes show at once ---

    // Deferred: sets the colours of skin and hair.
    void ChangeDna(const ProfileSystem::Dna& dna);

    // Does nothing: the body shape is stored in the profile but not shown.
    void ChangeBodyShape(float) {}

    void ChangeSkinTone(const Engine::Color& color);
    void ChangeHairColor(const Engine::Color& color);
    void ApplyCurrentSkinColor();
    void ApplyCurrentHairColor();

    // Shows or hides the body. It is not shown before IsDressed is true.
    void SetBodyVisible(bool isVisible);

    bool IsBodyVisible() const { return _isBodyVisible; }

    // Hides the body if it was authored as visible, or shows it if it was authored as hidden. The opposite
    // calls do nothing.
    void AvatarVisibilityChanged(bool isVisible);
    void HideBlobShadows();
    void ShowBlobShadows();

    void ShrinkPlayer() { Transform().SetLocalScale(_shrinkedSize); }

    void RestorePlayerScale() { Transform().SetLocalScale(_defaultSize); }

    // --- Actions ---

    // Attaches the slot to that bone. Throws KeyNotFoundError if there is no such bone.
    void UpdateSlotAttachment(ItemSystem::Holdables::HoldableSlotAttachment attachment);

    // The callback is called if the player closes the bar early.
    void StartInteractionProgress(float totalTime, Engine::Callback<void()> onClose);
    void CloseProgressBar();

    void StartShooterMode(const ItemSystem::Weapon::WeaponItem& item, float transitionTime);
    void LeaveShooterMode();

    bool IsShooting() const { return _isShooting; }

    void SetDeadState(bool isDead) { _deadAnimationState.SetDead(isDead); }

    // Call this before the avatar is moved to or from a seat: its figure then follows smoothly. An avatar
    // that is not ready yet is moved without a glide.
    void GlideToNextPlace();

    void OnCreated() override;
    void OnDestroyed() override;

private:
    void Defer(std::function<void()> call);
    void RunDeferred();
    void OnCharacterCreated();
    void OnCharacterUpdated();
    Engine::Task<> WaitForClothes();
    void ShowBody() const;
    void OnHighQualityChanged(bool isHigh);
    void OnProgressClosed();
    void InitializeSlotAttachments();
    void PutOn(const Engine::Ref<ItemSystem::Avatar::AAvatarItemBase>& item);
    void Equip(const Engine::Ref<CustomWalk::CustomWalkItem>& item);
    void ApplyColor(int property, const Engine::Color& color);

    Engine::Handle<AvatarAssembly::AssembledAvatar> _avatar;
    Engine::Handle<Engine::Renderer> _renderer;
    Engine::Handle<Engine::Animator> _animator;
    Engine::Handle<Player::PlayerRigging> _rigging;
    Engine::Handle<AvatarSFX::PlayerAnimationEventDispatcher> _animationEventDispatcher;
    Engine::Handle<FigureGlide> _glide;
    const Engine::Ref<Animation::PlayerAnimatorWrapper> _animatorWrapper =
        Engine::Make<Animation::PlayerAnimatorWrapper>();
    Animation::DeathAnimationState _deadAnimationState;
    Engine::OrderedMap<ItemSystem::Holdables::HoldableSlotAttachment, Engine::Handle<Engine::SceneNode>>
        _holdableAttachmentBones;
    Engine::Handle<SlotSystem::BaseSlot> _holdableSlot;
    // Clothes by wardrobe slot.
    Engine::OrderedMap<std::string, Engine::Ref<ItemSystem::Avatar::AAvatarItemBase>> _currentItems;
    Engine::Color _skin{0.75f, 0.75f, 0.75f};
    Engine::Color _hairColor{0, 0, 0};
    Engine::ShaderValues _colorOverrides;
    bool _isReady = false;
    bool _isShooting = false;
    // The body is shown only if _isDressed and _isBodyVisible are both true.
    bool _isDressed = false;
    bool _isBodyVisible = true;
    std::deque<std::function<void()>> _deferred;
    Engine::Callback<void()> _onProgressClosed;
    Engine::Event<void()> _onAvatarReady;
    Engine::Event<void()> _onAvatarUpdated;
};

}
