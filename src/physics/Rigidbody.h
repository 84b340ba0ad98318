#pragma once

#include "physics/Mover.h"

namespace Engine {

enum class ForceMode {
    Force,          // acts for the whole step, less on a heavy body
    Impulse,        // acts at once, less on a heavy body
    VelocityChange, // acts at once, whatever the mass
};

// Continuous keeps a fast body from passing through thin obstacles.
enum class CollisionDetection { Discrete, Continuous };

// The axes of its own about which a body does not turn.
struct FrozenAxes {
    bool X = false;
    bool Y = false;
    bool Z = false;

    bool operator==(const FrozenAxes&) const = default;
};

// A rigid body that falls, rolls and collides. Velocities are in the world, in units and radians a second.
class Rigidbody final : public Mover {
public:
    Rigidbody();

    // --- Properties ---

    float Mass() const { return _mass; }

    void SetMass(float mass);

    // In the space of the object. Unless it is set, it results from the colliders.
    Vector3 CenterOfMass() const;
    void SetCenterOfMass(const Vector3& center);

    void SetGravity(bool hasGravity);

    // The share of the speed that is lost in a second; may exceed 1.
    float Damping() const { return _damping; }

    void SetDamping(float damping) { _damping = damping; }

    void SetAngularDamping(float damping) { _angularDamping = damping; }

    const FrozenAxes& FrozenRotation() const { return _frozenRotation; }

    void SetFrozenRotation(const FrozenAxes& axes);

    // A kinematic body is moved only by its object's place, MoveTo and TurnTo. It pushes others, but nothing
    // pushes it.
    bool IsKinematic() const { return _isKinematic; }

    void SetKinematic(bool isKinematic);

    void SetDetection(CollisionDetection detection) { _detection = detection; }

    // Whether it collides with others. Casts find its colliders in any case.
    bool Collides() const { return _collides; }

    void SetCollides(bool collides);

    // --- Motion ---

    // The velocity of the centre of mass.
    const Vector3& Velocity() const { return _velocity; }

    void SetVelocity(const Vector3& velocity);

    const Vector3& AngularVelocity() const { return _angularVelocity; }

    void SetAngularVelocity(const Vector3& velocity);

    Vector3 VelocityAt(const Vector3& point) const override;

    // Acts at the centre of mass.
    void AddForce(const Vector3& force, ForceMode mode = ForceMode::Force);
    // Acts at a point in the world, so it may also turn the body.
    void AddForceAt(const Vector3& force, const Vector3& point, ForceMode mode = ForceMode::Force);
    void AddTorque(const Vector3& torque, ForceMode mode = ForceMode::Force);

    // Moves the body there in the next step, whatever its velocity. A kinematic body pushes what is in its
    // way.
    void MoveTo(const Vector3& position);
    // Turns the body to this rotation in the next step, whatever its angular velocity and frozen axes.
    void TurnTo(const Quaternion& rotation);

    // --- For components that drive the body, as wheels do ---

    Vector3 WorldCenterOfMass() const;

    // The velocities at the end of this step, after gravity and the forces added so far.
    Vector3 PredictedVelocity() const;
    Vector3 PredictedAngularVelocity() const;

    // The change of velocity at a point by an impulse of 1 there, both along the direction: 1 / mass if the
    // body does not turn.
    float InverseMassAt(const Vector3& point, const Vector3& direction) const;

private:
    friend class PhysicsWorld;

    // To be called after a change that needs a new Bullet body.
    void InvalidateBody();

    float _mass = 1;
    std::optional<Vector3> _centerOfMass;
    bool _hasGravity = true;
    float _damping = 0;
    float _angularDamping = 0.05f;
    FrozenAxes _frozenRotation;
    bool _isKinematic = false;
    CollisionDetection _detection = CollisionDetection::Discrete;
    bool _collides = true;
    Vector3 _velocity{0};
    Vector3 _angularVelocity{0};
    Vector3 _force{0};
    Vector3 _torque{0};
    std::optional<Vector3> _nextPosition;
    std::optional<Quaternion> _nextRotation;
};

}
