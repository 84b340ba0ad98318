/*
 * Defines a catalogue item that pairs an animation for the player with an audio event; both
 * accessors hand out the item's own members instead of copies.
 */
#pragma once

#include "audio/events/AAudioEventData.h"
#include "world/animation/PlayerAnimationData.h"
#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::Gestures {

// A gesture that a player can make. Everybody in the room sees it.
class GestureItem final : public ItemSystem::AItem {
public:
    Engine::Handle<Gameplay::Animation::PlayerGestureAnimationData> _animationOverride;
    AddressableExtras::AddressableAsset<::QLCore::AudioSystem::EventData::AAudioEventData> _audioEffect;

    // The reference points into this item, so it ends with the item; whoever needs the animation
    // longer has to copy the handle.
    const Engine::Handle<Gameplay::Animation::PlayerGestureAnimationData>& Animation() const {
        return _animationOverride;
    }

    const AddressableExtras::AddressableAsset<::QLCore::AudioSystem::EventData::AAudioEventData>&
    Audio() const {
        return _audioEffect;
    }

    int ItemIdOffsetTimes() const override { return 2; }
};

}
