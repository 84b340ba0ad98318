#pragma once

#include "engine/scene/Object.h"

namespace Engine {

// How a surface rubs and bounces. Colliders may share one; a change counts from the next physics step on.
class PhysicsMaterial final : public Object {
public:
    static constexpr float UsualFriction = 0.6f;

    // 0 for ice. Two surfaces that touch rub with the mean of theirs.
    float _friction = UsualFriction;
    // How much of the speed a bounce gives back. The livelier of two surfaces counts.
    float _bounciness = 0;
};

}
