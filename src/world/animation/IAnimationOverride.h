#pragma once

#include "animation/AnimatorController.h"

namespace Quenlow::AnimatorExtras {

// Clips that take the place of an animator's own ones.
class IAnimationOverride {
public:
    using Overrides = std::vector<Engine::AnimatorOverrideController::Override>;
    using Clips = std::vector<Engine::Ref<Engine::AnimationClip>>;

    virtual ~IAnimationOverride() = default;

    // Which of the ways to play them is meant; the animator has a state for each.
    virtual int Variant() const = 0;

    // What takes the place of which of the default clips. Throws InvalidOperationError if one is missing.
    virtual const Overrides& GetOverrides(const Clips& defaultAnimations) = 0;
};

// An authored one.
class AAnimationOverride : public Engine::DataAsset, public IAnimationOverride {};

}
