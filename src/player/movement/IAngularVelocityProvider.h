#pragma once

namespace Quenlow::Zimbary::Gameplay::MovementController {

// Something that turns, as the wheels of a remote vehicle see it.
class IAngularVelocityProvider {
public:
    virtual ~IAngularVelocityProvider() = default;

    // Degrees a second about the vertical axis; positive turns to the right.
    virtual float AngularVelocity() const = 0;
};

}
