#pragma once

namespace Quenlow::Zimbary::Gameplay::MovementController {

// Gives the wheels of a remote vehicle its angular velocity.
class IAngularVelocityProvider {
public:
    virtual ~IAngularVelocityProvider() = default;

    // In degrees per second about the vertical axis. Positive values turn right.
    virtual float AngularVelocity() const = 0;
};

}
