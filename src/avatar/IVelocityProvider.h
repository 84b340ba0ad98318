#pragma once

#include "engine/values/Math.h"

namespace Quenlow::Zimbary::Gameplay::Animation {

// Gives the movement animation an avatar's velocity.
class IVelocityProvider {
public:
    virtual ~IVelocityProvider() = default;

    // In world space, in units per second.
    virtual Engine::Vector3 Velocity() const = 0;
};

}
