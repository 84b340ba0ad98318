#pragma once

#include "physics/Rigidbody.h"

namespace Engine {

// The grip of a tyre against slipping sideways. Slip is the sideways speed as a share of the forward speed.
// The grip rises up to the extremum, then falls to the asymptote. The values are shares of the load on the
// tyre and are multiplied by the stiffness.
struct WheelFriction {
    float ExtremumSlip = 0.2f;
    float ExtremumValue = 1;
    float AsymptoteSlip = 0.5f;
    float AsymptoteValue = 0.75f;
    float Stiffness = 1;

    // The grip of a tyre that already slips this much.
    float GripAt(float slip) const;

    bool operator==(const WheelFriction&) const = default;
};

// A wheel with a spring, on the nearest body above it. The position of the object is that of the hub when the
// spring is fully compressed; from there the wheel extends down by its travel. While the body is off or
// kinematic, the wheel stands still. All properties can be read and set while the wheel is off.
class Wheel final : public Component {
public:
    float _radius = 0.35f;
    float _mass = 20;
    float _travel = 0.25f;
    // The force of the spring for each unit of compression.
    float _spring = 35000;
    // The force of the damper for each unit a second by which the compression changes.
    float _damper = 4500;
    WheelFriction _sidewaysFriction;

    // In degrees, positive to the right.
    float _steerAngle = 0;
    // Negative torque drives backwards.
    float _motorTorque = 0;
    float _brakeTorque = 0;

    // Rotations a minute, positive forwards.
    float Rpm() const;

    bool IsGrounded() const { return _isGrounded; }

    // The pose in which to show the tyre.
    Vector3 TyrePosition() const;
    Quaternion TyreRotation() const;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Wheels;

    struct Motion {
        // How far the hub is below the object.
        float Extension = 0;
        // The rotation of the tyre about its axle, in degrees.
        float Angle = 0;
    };

    Motion Shown() const;
    // Ends the rotation and the contact with the ground.
    void Stop();
    // The moment of inertia about the axle.
    float Inertia() const;

    Motion _previous;
    Motion _current;
    // In radians a second.
    float _spin = 0;
    bool _isGrounded = false;
    // The impulses between tyre and ground in the last step: up, forwards and sideways.
    Vector3 _impulse{0};
};

}
