#pragma once

#include "engine/values/Math.h"

namespace Quenlow::Zimbary::Gameplay::Animation {

// Something that moves, as the movement animation sees it.
class IVelocityProvider {
public:
    virtual ~IVelocityProvider() = default;

    // In the world, in units a second.
    virtual Engine::Vector3 Velocity() const = 0;
};

}
