#pragma once

#include "audio/events/AAudioEventData.h"
#include "world/animation/PlayerAnimationData.h"
#include "world/entities/behaviours/EntityBehaviour.h"
#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::ItemSystem::Holdables {

// Where on the avatar a thing hangs.
enum class HoldableSlotAttachment : int { Hand, Waist };

// Which part of the avatar moves to hold a thing.
enum class MaskType : int { Arm, UpperBody };

// One of the things that can be done with a thing in the hand.
struct HoldableStateDescription {
    AddressableExtras::AddressableAsset<Engine::Sprite> Thumbnail;
    Engine::Handle<Animation::PlayerHoldableAnimationData> PlayerAnimation;
    MaskType Mask = MaskType::Arm;
    HoldableSlotAttachment SlotAttachment = HoldableSlotAttachment::Hand;
    AddressableExtras::AddressableAsset<::QLCore::AudioSystem::EventData::AAudioEventData> Audio;
    // Whether it has a button.
    bool ShouldShowInHUD = false;
    // How long the button rests after its use, in seconds.
    float Cooldown = 0;

    // Throws ArgumentOutOfRangeError for a mask that is none.
    Animation::PlayerOverrideTypes HoldableOverrideType() const;
};

// A thing to hold in the hand.
class HoldableItem : public AItem {
public:
    AddressableExtras::AddressableAsset<Entities::Behaviours::EntityBehaviour> ObjectTemplate;
    // Whether the player can take it out again and again.
    bool Cloneable = true;
    AnimatorExtras::PlayerOverrideClips<AnimatorExtras::NoVariant> DefaultHoldStance;
    std::vector<HoldableStateDescription> States{1};

    int ItemIdOffsetTimes() const override { return 1; }
};

}
