#pragma once

#include "engine/scene/Component.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

// What moves a vehicle. It stands on the vehicle's root, and whoever seats and unseats drivers switches it;
// asking for the mode that is active already does nothing.
class AVehicleController : public Engine::Component {
public:
    // The local player drives: the vehicle gets its physics, and hears what the player steers.
    virtual void EnableLocalControl() = 0;
    // Another player drives: the vehicle goes where its interpolator puts it, and only looks and sounds
    // driven.
    virtual void EnableRemoteControl() = 0;
    // Nobody drives.
    virtual void DisableControl() = 0;
};

}
