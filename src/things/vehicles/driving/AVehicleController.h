#pragma once

#include "engine/scene/Component.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

// Base of the components that move a vehicle, on the vehicle's root. Vehicle switches the mode when the
// driver changes; requesting the current mode does nothing.
class AVehicleController : public Engine::Component {
public:
    // The local player drives: the vehicle gets its physics and the player's input.
    virtual void EnableLocalControl() = 0;
    // Another player drives: the interpolator moves the vehicle, and the controller adds only animation and
    // sound.
    virtual void EnableRemoteControl() = 0;
    // Nobody drives.
    virtual void DisableControl() = 0;
};

}
