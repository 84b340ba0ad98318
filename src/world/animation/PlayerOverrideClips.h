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
    // A loop with a separate clip for its beginning, and sometimes one for its end.
    SmoothLoop
};

// Pairs each clip with the default clip whose name has the same index. Throws InvalidOperationError if there
// is no such default clip.
IAnimationOverride::Overrides FindOverrides(const IAnimationOverride::Clips& defaultAnimations,
    const std::vector<std::string>& names, const IAnimationOverride::Clips& clips);

// Replacement clips, and the names of the clips that they replace.
template <class T>
class PlayerOverrideClips final : public IAnimationOverride {
public:
    std::vector<std::string> _keys;
    // The clips for the keys with the same index.
    std::vector<Engine::Ref<Engine::AnimationClip>> _values;
    T _variant{};

    void Add(PlayerClips replaced, Engine::AnimationClip& clip) {
        _keys.push_back(Engine::EnumeratorName(replaced));
        _values.emplace_back(&clip);
    }

    int Variant() const override { return static_cast<int>(_variant); }

    // The pairs are found once and kept, since all avatars have the same default clips.
    const Overrides& GetOverrides(const Clips& defaultAnimations) override {
        if (_overrideList.empty())
            _overrideList = FindOverrides(defaultAnimations, _keys, _values);
        return _overrideList;
    }

private:
    Overrides _overrideList;
};

}
