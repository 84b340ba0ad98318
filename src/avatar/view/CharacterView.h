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

// Shows one avatar: dresses it from the catalogue's items, colours it and gives access to its animator and
// its hand. It decides nothing: players, screens and pictures tell it what to show.
//
// The avatar is there some frames after the view. "Deferred" calls before that are made, in their order, when
// OnAvatarReady comes.
class CharacterView final : public Engine::Component {
public:
    // Copied below the view if there is no avatar there.
    Engine::Handle<AvatarAssembly::AssembledAvatar> _avatarTemplate;
    // A round shadow that goes wherever the avatar goes; may be none.
    Engine::Handle<Engine::SceneNode> _shadow;
    // The shadow on the ground where the engine draws no real ones; may be none.
    Engine::Handle<Engine::DecalProjector> _shadowDecalProjector;
    Engine::Handle<ActivitySystem::InteractionProgressBar> _interactionProgressBar;
    Engine::Handle<Animation::MovementAnimationModule> _movementAnimationModule;
    // What the avatar holds things with. Where it holds none, there may be no template.
    Engine::Handle<SlotSystem::BaseSlot> _holdableSlotTemplate;
    // The way from the view to each bone that things hang from; the slot begins at the first.
    Engine::OrderedMap<ItemSystem::Holdables::HoldableSlotAttachment, std::string>
        _holdableAttachmentBoneNames;
    // For walks that name no race.
    std::string _defaultRaceName = "Adam";
    bool _hidden = false;
    Engine::Vector3 _shrinkedSize{0.65f};
    Engine::Vector3 _defaultSize{0.7f};

    Utils::ObservableValue<Engine::Ref<CustomWalk::CustomWalkItem>> CurrentCustomWalk;

    // --- What there is ---

    // The avatar has been made. From then on IsReady holds.
    Engine::EventPort<void()>& OnAvatarReady() { return _onAvatarReady; }

    // A build has ended, and the avatar looks as it was told.
    Engine::EventPort<void()>& OnAvatarUpdated() { return _onAvatarUpdated; }

    bool IsReady() const { return _isReady; }

    // None before the avatar is ready.
    const Engine::Handle<Engine::Animator>& Animator() const { return _animator; }

    Animation::PlayerAnimatorWrapper& AnimatorWrapper() const { return *_animatorWrapper; }

    const Engine::Handle<SlotSystem::BaseSlot>& HoldableSlot() const { return _holdableSlot; }

    const Engine::Handle<AvatarSFX::PlayerAnimationEventDispatcher>& PlayerAnimationEventDispatcher() const {
        return _animationEventDispatcher;
    }

    // How much higher or further back its body sits.
    Engine::Vector3 AttachmentOffset() const;

    // --- Clothes: to be seen after BuildCharacter ---

    // Deferred: puts on exactly these, as far as they are to be worn. Without a walk among them, the present
    // one stays.
    void EquipItems(std::vector<int> items, bool ignoreCustomWalk = false);
    // Deferred: puts these on and leaves the rest; no walks.
    void ApplyItems(std::vector<int> items);
    void ItemEquipped(const Engine::Ref<ItemSystem::AItem>& item);
    void ItemUnequipped(const ItemSystem::Avatar::AAvatarItemBase& item);

    // None if the view has put nothing on there.
    Engine::Ref<ItemSystem::Avatar::AAvatarItemBase> GetCurrentItemOnSlot(std::string_view slot) const {
        return _currentItems.ValueOr(slot, nullptr);
    }

    // Deferred.
    void BuildCharacter();

    // --- Looks: to be seen at once ---

    // Deferred: skin and hair colour.
    void ChangeDna(const ProfileSystem::Dna& dna);

    // The shape is kept in the profile, but nothing shows it.
    void ChangeBodyShape(float) {}

    void ChangeSkinTone(const Engine::Color& color);
    void ChangeHairColor(const Engine::Color& color);
    void ApplyCurrentSkinColor();
    void ApplyCurrentHairColor();

    // Hides the body alone, or shows it again: whichever is not as it was authored.
    void AvatarVisibilityChanged(bool isVisible);
    void HideBlobShadows();
    void ShowBlobShadows();

    void ShrinkPlayer() { Transform().SetLocalScale(_shrinkedSize); }

    void RestorePlayerScale() { Transform().SetLocalScale(_defaultSize); }

    // --- What it does ---

    // Hangs the slot there. Throws KeyNotFoundError if there is no such bone.
    void UpdateSlotAttachment(ItemSystem::Holdables::HoldableSlotAttachment attachment);

    // The callback is for when the player closes the bar before its time.
    void StartInteractionProgress(float totalTime, Engine::Callback<void()> onClose);
    void CloseProgressBar();

    void StartShooterMode(const ItemSystem::Weapon::WeaponItem& item, float transitionTime);
    void LeaveShooterMode();

    bool IsShooting() const { return _isShooting; }

    void SetDeadState(bool isDead) { _deadAnimationState.SetDead(isDead); }

    // The avatar is about to sit down or get up, which moves it at once: its figure follows smoothly. One
    // that has only just come is there at once, too.
    void GlideToNextPlace();

    void OnCreated() override;
    void OnDestroyed() override;

private:
    void Defer(std::function<void()> call);
    void RunDeferred();
    void OnCharacterCreated();
    void OnCharacterUpdated();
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
    // By the slots of the wardrobe.
    Engine::OrderedMap<std::string, Engine::Ref<ItemSystem::Avatar::AAvatarItemBase>> _currentItems;
    Engine::Color _skin{0.75f, 0.75f, 0.75f};
    Engine::Color _hairColor{0, 0, 0};
    Engine::ShaderValues _colorOverrides;
    bool _isReady = false;
    bool _isShooting = false;
    std::deque<std::function<void()>> _deferred;
    Engine::Callback<void()> _onProgressClosed;
    Engine::Event<void()> _onAvatarReady;
    Engine::Event<void()> _onAvatarUpdated;
};

}
