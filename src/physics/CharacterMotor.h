#pragma once

#include "physics/CapsuleCollider.h"
#include "physics/Mover.h"

namespace Engine {

namespace Detail {
class MotorMove;
}

// What a character motor has run into or stands on.
struct MotorHit {
    Handle<Engine::Collider> Collider;
    Vector3 Point;
    // Away from the surface. On the edge of something level, that of its top.
    Vector3 Normal = Axis::Up;
    // Whether a character stands there instead of sliding off.
    bool IsStable = false;
};

// The ground under a character at the beginning of a step.
struct GroundReport {
    bool FoundAnyGround = false;
    bool IsStable = false;
    Vector3 Normal = Axis::Up;
    Handle<Engine::Collider> Collider;
};

// Who steers a character motor. In each of its steps the motor calls, in this order: BeforeCharacterUpdate,
// PostGroundingUpdate once it knows the ground, UpdateRotation, UpdateVelocity, and when it has moved,
// AfterCharacterUpdate.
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

    // Whether the character runs into the collider at all.
    virtual bool IsColliderValidForCollisions(Collider&) { return true; }

    virtual void OnGroundHit(const MotorHit&) {}

    virtual void OnMovementHit(const MotorHit&) {}

    // May say otherwise whether a character stands on what it has met.
    virtual void ProcessHitStabilityReport(MotorHit&) {}

    // Something has moved into the character.
    virtual void OnDiscreteCollisionDetected(Collider&) {}
};

// Moves a character, the capsule beside it, through the world as its controller wants: along walls, up steps,
// down slopes without losing the ground. It pushes bodies out of its way, and what moves into it pushes it.
// To put the character somewhere, also while this is off, set its object's place.
class CharacterMotor : public Mover {
public:
    using Needs = CapsuleCollider;

    // The steepest slope to stand on, in degrees.
    float _steepestSlope = 50;
    // The highest step to climb and to go down without falling.
    float _highestStep = 0.4f;
    // The force with which it pushes bodies out of its way.
    float _strength = 1500;

    CharacterMotor();
    ~CharacterMotor() override;

    void SetController(Handle<IMotorController> controller) { _controller = std::move(controller); }

    const GroundReport& Ground() const { return _ground; }

    // In units a second, as its controller wanted it and obstacles left it.
    virtual Vector3 Velocity() const { return _velocity; }

    void SetVelocity(const Vector3& velocity) { _velocity = velocity; }

    Vector3 VelocityAt(const Vector3&) const override { return Velocity(); }

    Vector3 Up() const { return RealRotation() * Axis::Up; }

    Vector3 Forward() const { return RealRotation() * Axis::Forward; }

    // For so many seconds the character may leave the ground, as in a jump.
    void SkipGroundSnapping(float seconds = 0.1f);

    // The direction, of length 1, that leads along a surface and otherwise where the given one does.
    Vector3 AlongSurface(const Vector3& direction, const Vector3& normal) const;

    void OnDisabled() override;

protected:
    void OnMotorStep() override;

private:
    void EaseSteps(float seconds);

    Handle<IMotorController> _controller;
    GroundReport _ground;
    Vector3 _velocity{0};
    float _skipsSnappingFor = 0;
    // How far it is below the place that the last steps have led it to, and its own height.
    float _lag = 0;
    float _height = 0;
    const std::unique_ptr<Detail::MotorMove> _move;
};

}
