#pragma once

#include "world/animation/PlayerOverrideClips.h"

// The clips that things and places bring for the avatars that use them.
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

// A way to move: WALK, RUN, IDLE, JUMP_FALL_LOOP, JUMP_IN, LANDING, JUMP_TOP_LOOP, SWIMMING and
// SWIMMING_FLOATING.
class PlayerCustomWalkAnimationData final : public PlayerAnimationData<AnimatorExtras::NoVariant> {};

// SIMPLE_GESTURE once, or GESTURE_SIMPLE_LOOP, or GESTURE_SMOOTH_LOOP_IN and GESTURE_SMOOTH_LOOP.
class PlayerGestureAnimationData final : public PlayerAnimationData<AnimatorExtras::DefaultVariants> {};

// HOLDABLE_ONCE, or HOLDABLE_SIMPLE_LOOP, or HOLDABLE_SMOOTH_LOOP_IN, HOLDABLE_SMOOTH_LOOP and
// HOLDABLE_SMOOTH_LOOP_OUT.
class PlayerHoldableAnimationData final : public PlayerAnimationData<AnimatorExtras::DefaultVariants> {
public:
    // Of the animator's layer that holds the thing.
    float _layerWeight = 1;

    float LayerWeight() const { return _layerWeight; }
};

// INTERACTABLE_ONCE, or INTERACTABLE_SIMPLE_LOOP, or INTERACTABLE_LOOP_IN, INTERACTABLE_LOOP and
// INTERACTABLE_LOOP_OUT.
class PlayerSlotAnimationData final : public PlayerAnimationData<AnimatorExtras::DefaultVariants> {};

// What clips can be replaced for, each by itself.
enum class PlayerOverrideTypes : int {
    Interactable,
    Gestures,
    HoldableUse,
    HoldableHoldArm,
    HoldableHoldUpperBody
};

}
