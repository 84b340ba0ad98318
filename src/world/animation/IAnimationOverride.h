#pragma once

#include "animation/AnimatorController.h"

namespace Quenlow::AnimatorExtras {

// Clips that replace an animator's own clips.
class IAnimationOverride {
public:
    using Overrides = std::vector<Engine::AnimatorOverrideController::Override>;
    using Clips = std::vector<Engine::Ref<Engine::AnimationClip>>;

    virtual ~IAnimationOverride() = default;

    // The way in which the clips are played. The animator has a state for each variant.
    virtual int Variant() const = 0;

    // The default clips that are replaced, with their replacements. Throws InvalidOperationError if such a
    // default clip is missing.
    virtual const Overrides& GetOverrides(const Clips& defaultAnimations) = 0;
};

// Base of authored animation overrides.
class AAnimationOverride : public Engine::DataAsset, public IAnimationOverride {};

}
