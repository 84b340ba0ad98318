#pragma once

#include "world/animation/PlayerOverrideClips.h"

// Authored clips for avatars that use things and places.
namespace Quenlow::Zimbary::Gameplay::Animation {

template <class T>
class PlayerAnimationData : public AnimatorExtras::AAnimationOverride {
public:
    AnimatorExtras::PlayerOverrideClips<T> _overrides;

    int Variant() const override { return _overrides.Variant(); }

    const Overrides& GetOverrides(const Clips& defaultAnimations) override {
        return _overrides.GetOverrides(defaultAnimations);
    }
};

// Clips for a way of moving. They replace WALK, RUN, IDLE, JUMP_FALL_LOOP, JUMP_IN, LANDING, JUMP_TOP_LOOP,
// SWIMMING and SWIMMING_FLOATING.
class PlayerCustomWalkAnimationData final : public PlayerAnimationData<AnimatorExtras::NoVariant> {};

// Clips for a gesture. Depending on the variant they replace SIMPLE_GESTURE, or GESTURE_SIMPLE_LOOP, or
// GESTURE_SMOOTH_LOOP_IN and GESTURE_SMOOTH_LOOP.
class PlayerGestureAnimationData final : public PlayerAnimationData<AnimatorExtras::DefaultVariants> {};

// Clips for the use of a held thing. Depending on the variant they replace HOLDABLE_ONCE, or
// HOLDABLE_SIMPLE_LOOP, or HOLDABLE_SMOOTH_LOOP_IN, HOLDABLE_SMOOTH_LOOP and HOLDABLE_SMOOTH_LOOP_OUT.
class PlayerHoldableAnimationData final : public PlayerAnimationData<AnimatorExtras::DefaultVariants> {
public:
    // The weight of the animator's layer for held things.
    float _layerWeight = 1;

    float LayerWeight() const { return _layerWeight; }
};

// Clips for a slot that an avatar occupies. Depending on the variant they replace INTERACTABLE_ONCE, or
// INTERACTABLE_SIMPLE_LOOP, or INTERACTABLE_LOOP_IN, INTERACTABLE_LOOP and INTERACTABLE_LOOP_OUT.
class PlayerSlotAnimationData final : public PlayerAnimationData<AnimatorExtras::DefaultVariants> {};

// The purposes for which clips are replaced. Each is independent of the others.
enum class PlayerOverrideTypes : int {
    Interactable,
    Gestures,
    HoldableUse,
    HoldableHoldArm,
    HoldableHoldUpperBody
};

}
