#pragma once

#include "physics/Mover.h"

namespace Engine {

enum class ForceMode {
    Force,          // acts for the whole step, less on a heavy body
    Impulse,        // acts at once, less on a heavy body
    VelocityChange, // acts at once, whatever the mass
};

// Whether a fast body is kept from passing through thin things.
enum class CollisionDetection { Discrete, Continuous };

// Which of its own axes a body must not turn about.
struct FrozenAxes {
    bool X = false;
    bool Y = false;
    bool Z = false;

    bool operator==(const FrozenAxes&) const = default;
};

// A body that falls, rolls and runs into things. Speeds are in units and radians a second, in the world.
class Rigidbody final : public Mover {
public:
    Rigidbody();

    // --- What it is ---

    float Mass() const { return _mass; }

    void SetMass(float mass);

    // In the object's space. Unless it is set, it follows from the colliders.
    Vector3 CenterOfMass() const;
    void SetCenterOfMass(const Vector3& center);

    bool HasGravity() const { return _hasGravity; }

    void SetGravity(bool hasGravity);

    // The share of its speed that it loses in a second; may exceed 1.
    float Damping() const { return _damping; }

    void SetDamping(float damping) { _damping = damping; }

    float AngularDamping() const { return _angularDamping; }

    void SetAngularDamping(float damping) { _angularDamping = damping; }

    const FrozenAxes& FrozenRotation() const { return _frozenRotation; }

    void SetFrozenRotation(const FrozenAxes& axes);

    // Whether only its object's place and MoveTo move it; it pushes others and is not pushed.
    bool IsKinematic() const { return _isKinematic; }

    void SetKinematic(bool isKinematic);

    CollisionDetection Detection() const { return _detection; }

    void SetDetection(CollisionDetection detection) { _detection = detection; }

    // Whether it runs into others at all. Casts find it all the same.
    bool Collides() const { return _collides; }

    void SetCollides(bool collides);

    // --- How it moves ---

    // The speed of its centre of mass.
    const Vector3& Velocity() const { return _velocity; }

    void SetVelocity(const Vector3& velocity);

    const Vector3& AngularVelocity() const { return _angularVelocity; }

    void SetAngularVelocity(const Vector3& velocity);

    Vector3 VelocityAt(const Vector3& point) const override;

    // At the centre of mass.
    void AddForce(const Vector3& force, ForceMode mode = ForceMode::Force);
    // At a point in the world, which may make it turn.
    void AddForceAt(const Vector3& force, const Vector3& point, ForceMode mode = ForceMode::Force);
    void AddTorque(const Vector3& torque, ForceMode mode = ForceMode::Force);

    // Is there, or turned so, in the next step, whatever its speed and also about frozen axes. A kinematic
    // one pushes what is in its way.
    void MoveTo(const Vector3& position);
    void TurnTo(const Quaternion& rotation);

    // --- For what drives it, as wheels do ---

    Vector3 WorldCenterOfMass() const;

    // What gravity and the forces added so far will do to its two speeds in this step.
    Vector3 VelocityToCome() const;
    Vector3 AngularVelocityToCome() const;

    // How much an impulse of 1 at a point changes the speed there, both along the direction.
    float Yielding(const Vector3& point, const Vector3& direction) const;

private:
    friend class PhysicsWorld;

    // What it is made of has changed.
    void Change();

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
