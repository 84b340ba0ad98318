#pragma once

#include "engine/core/Counted.h"

namespace Quenlow::AnimatorExtras {

// Clips that take the place of an animator's own ones.
class IAnimationOverride {
public:
    virtual ~IAnimationOverride() = default;

    // Which of the ways to play them is meant.
    virtual int Variant() const = 0;
};

}
