#pragma once

#include "physics/CapsuleCollider.h"
#include "physics/Mover.h"

namespace Engine {

namespace Detail {
class MotorMove;
}

// A surface that a character motor hit or stands on.
struct MotorHit {
    Handle<Engine::Collider> Collider;
    Vector3 Point;
    // Points away from the surface. If the hit is stable, it is the normal of the face on which the character
    // stands.
    Vector3 Normal = Axis::Up;
    // Whether the character can stand there instead of sliding off.
    bool IsStable = false;
};

// The ground under a character at the beginning of a step.
struct GroundReport {
    bool FoundAnyGround = false;
    bool IsStable = false;
    Vector3 Normal = Axis::Up;
    Handle<Engine::Collider> Collider;
};

// Steers a character motor. In each of its steps the motor calls, in this order: BeforeCharacterUpdate;
// PostGroundingUpdate, once it knows the ground; UpdateRotation; UpdateVelocity; and AfterCharacterUpdate,
// once it has moved.
class IMotorController {
public:
    virtual ~IMotorController() = default;

    virtual void UpdateRotation(Quaternion& rotation, float deltaTime) {
        (void)rotation;
        (void)deltaTime;
    }

    virtual void UpdateVelocity(Vector3& velocity, float deltaTime) {
        (void)velocity;
        (void)deltaTime;
    }

    virtual void BeforeCharacterUpdate(float) {}

    virtual void PostGroundingUpdate(float) {}

    virtual void AfterCharacterUpdate(float) {}

    // Whether the character collides with the collider.
    virtual bool IsColliderValidForCollisions(Collider&) { return true; }

    virtual void OnGroundHit(const MotorHit&) {}

    virtual void OnMovementHit(const MotorHit&) {}

    // May change IsStable of the hit.
    virtual void ProcessHitStabilityReport(MotorHit&) {}

    // The collider has moved into the character.
    virtual void OnDiscreteCollisionDetected(Collider&) {}
};

// Moves a character through the world as its controller wants: along walls, up steps, and down slopes without
// losing the ground. The character's shape is the capsule on the same object. The motor pushes bodies out of
// its way and is pushed by what moves into it. To teleport the character, also while the motor is off, set
// the place of its object.
class CharacterMotor : public Mover {
public:
    using Needs = CapsuleCollider;

    // The steepest slope that is stable ground, in degrees.
    float _steepestSlope = 50;
    // The highest step that the character climbs, or goes down without falling.
    float _highestStep = 0.4f;
    // The greatest force with which the motor pushes bodies.
    float _strength = 1500;

    CharacterMotor();
    ~CharacterMotor() override;

    void SetController(Handle<IMotorController> controller) { _controller = std::move(controller); }

    const GroundReport& Ground() const { return _ground; }

    // In units a second: the velocity that the controller wanted, limited by obstacles.
    virtual Vector3 Velocity() const { return _velocity; }

    void SetVelocity(const Vector3& velocity) { _velocity = velocity; }

    Vector3 VelocityAt(const Vector3&) const override { return Velocity(); }

    Vector3 Up() const { return RealRotation() * Axis::Up; }

    Vector3 Forward() const { return RealRotation() * Axis::Forward; }

    // For this time the character may leave the ground, as in a jump.
    void SkipGroundSnapping(float seconds = 0.1f);

    // The unit vector along a surface that has the same horizontal heading as the given direction.
    Vector3 AlongSurface(const Vector3& direction, const Vector3& normal) const;

    void OnDisabled() override;

protected:
    void OnMotorStep() override;

private:
    void SmoothSteps(float seconds);

    Handle<IMotorController> _controller;
    GroundReport _ground;
    Vector3 _velocity{0};
    float _snappingPause = 0;
    // How far the character stays below its computed position while it smooths steps, in units.
    float _stepLag = 0;
    // The height of the object after the last step, to notice when it has been moved since.
    float _lastHeight = 0;
    const std::unique_ptr<Detail::MotorMove> _move;
};

}
