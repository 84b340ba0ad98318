#pragma once

#include "audio/events/AAudioEventData.h"
#include "world/animation/PlayerAnimationData.h"
#include "world/entities/behaviours/EntityBehaviour.h"
#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::ItemSystem::Holdables {

// The part of the avatar to which a thing is attached.
enum class HoldableSlotAttachment : int { Hand, Waist };

// The part of the avatar that is animated to hold a thing.
enum class MaskType : int { Arm, UpperBody };

// One way of using a held thing.
struct HoldableStateDescription {
    AddressableExtras::AddressableAsset<Engine::Sprite> Thumbnail;
    Engine::Handle<Animation::PlayerHoldableAnimationData> PlayerAnimation;
    MaskType Mask = MaskType::Arm;
    HoldableSlotAttachment SlotAttachment = HoldableSlotAttachment::Hand;
    AddressableExtras::AddressableAsset<::QLCore::AudioSystem::EventData::AAudioEventData> Audio;
    // Whether the HUD has a button for it.
    bool ShouldShowInHUD = false;
    // Seconds for which the button is disabled after its use.
    float Cooldown = 0;

    // Throws ArgumentOutOfRangeError for an invalid mask.
    Animation::PlayerOverrideTypes HoldableOverrideType() const;
};

// A thing to hold in the hand.
class HoldableItem : public AItem {
public:
    AddressableExtras::AddressableAsset<Entities::Behaviours::EntityBehaviour> ObjectTemplate;
    // Whether the player can take out any number of copies. If not, the item leaves the hot bar when the
    // player lets go of it.
    bool Cloneable = true;
    AnimatorExtras::PlayerOverrideClips<AnimatorExtras::NoVariant> DefaultHoldStance;
    std::vector<HoldableStateDescription> States{1};

    int ItemIdOffsetTimes() const override { return 1; }
};

}
