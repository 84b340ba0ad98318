#pragma once

#include "physics/Rigidbody.h"

namespace Engine {

// How a tyre holds against slipping to the side. Slip is the speed to the side as a share of the speed ahead.
// The hold grows up to the extremum and then falls until the asymptote; its values are shares of the weight
// on the tyre, times the stiffness.
struct WheelFriction {
    float ExtremumSlip = 0.2f;
    float ExtremumValue = 1;
    float AsymptoteSlip = 0.5f;
    float AsymptoteValue = 0.75f;
    float Stiffness = 1;

    // The most that a tyre holds that slips so much already.
    float HoldAt(float slip) const;

    bool operator==(const WheelFriction&) const = default;
};

// A sprung wheel of the nearest body above it. The object's place is where the hub is when the spring is
// pressed in; from there it hangs down by its travel. Everything can be read and set while it is off.
class Wheel final : public Component {
public:
    float _radius = 0.35f;
    float _mass = 20;
    float _travel = 0.25f;
    // The spring's force for each unit that it is pressed in, and for each unit a second.
    float _spring = 35000;
    float _damper = 4500;
    WheelFriction _sidewaysFriction;

    // To the right, in degrees.
    float _steerAngle = 0;
    // Backwards if it is negative.
    float _motorTorque = 0;
    float _brakeTorque = 0;

    // Turns a minute, positive ahead.
    float Rpm() const;

    // Whether it stands on something.
    bool IsGrounded() const { return _isGrounded; }

    // Where the tyre is shown, and how it is turned.
    Vector3 TyrePosition() const;
    Quaternion TyreRotation() const;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Wheels;

    struct Motion {
        // How far the hub hangs down, and the tyre's own turn in degrees.
        float Drop = 0;
        float Angle = 0;
    };

    Motion Shown() const;
    // How hard it is to make the wheel turn faster.
    float Inertia() const;

    Motion _former;
    Motion _present;
    // Radians a second.
    float _spin = 0;
    bool _isGrounded = false;
    // Between tyre and ground in the last step: upwards, ahead and to the side. What stands still needs the
    // same ones again.
    Vector3 _impulse{0};
};

}
