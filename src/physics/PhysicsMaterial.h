#pragma once

#include "engine/scene/Object.h"

namespace Engine {

// Friction and bounciness of a surface. Colliders may share a material; changes apply from the next physics
// step on.
class PhysicsMaterial final : public Object {
public:
    static constexpr float UsualFriction = 0.6f;

    // 0 is perfectly smooth. Two surfaces in contact use the mean of their values.
    float _friction = UsualFriction;
    // The share of the speed that a bounce returns. Of two surfaces, the higher value applies.
    float _bounciness = 0;
};

}
