#pragma once

#include "engine/values/TypeName.h"
#include "world/animation/IAnimationOverride.h"

namespace Quenlow::AnimatorExtras {

// The clips of the avatar's own controller, by their names.
enum class PlayerClips : int {
    ADAM_POSE_DEATH_IN,
    GESTURE_SIMPLE_LOOP,
    GESTURE_SMOOTH_LOOP,
    GESTURE_SMOOTH_LOOP_IN,
    HOLDABLE_DEFAULT,
    HOLDABLE_ONCE,
    HOLDABLE_SIMPLE_LOOP,
    HOLDABLE_SMOOTH_LOOP,
    HOLDABLE_SMOOTH_LOOP_IN,
    HOLDABLE_SMOOTH_LOOP_OUT,
    IDLE,
    INTERACTABLE_LOOP,
    INTERACTABLE_LOOP_IN,
    INTERACTABLE_LOOP_OUT,
    INTERACTABLE_ONCE,
    INTERACTABLE_SIMPLE_LOOP,
    JUMP_FALL_LOOP,
    JUMP_IN,
    JUMP_TOP_LOOP,
    LANDING,
    RUN,
    SIMPLE_GESTURE,
    SWIMMING,
    SWIMMING_FLOATING,
    WALK
};

// For clips that are played in one way only.
enum class NoVariant : int {};

enum class DefaultVariants : int {
    Once,
    SimpleLoop,
    // With clips of its own for the way in, and in part for the way out.
    SmoothLoop
};

// Puts each of the clips in the place of the default clip with the name at the same place.
IAnimationOverride::Overrides FindOverrides(const IAnimationOverride::Clips& defaultAnimations,
    const std::vector<std::string>& names, const IAnimationOverride::Clips& clips);

// Clips by the names of those whose place they take.
template <class T>
class PlayerOverrideClips final : public IAnimationOverride {
public:
    std::vector<std::string> _keys;
    // The clip for the key at the same place.
    std::vector<Engine::Ref<Engine::AnimationClip>> _values;
    T _variant{};

    void Add(PlayerClips replaced, Engine::AnimationClip& clip) {
        _keys.push_back(Engine::EnumeratorName(replaced));
        _values.emplace_back(&clip);
    }

    int Variant() const override { return static_cast<int>(_variant); }

    // The pairs are made once and stay; the base clips are the same for all avatars.
    const Overrides& GetOverrides(const Clips& defaultAnimations) override {
        if (_overrideList.empty())
            _overrideList = FindOverrides(defaultAnimations, _keys, _values);
        return _overrideList;
    }

private:
    Overrides _overrideList;
};

}
