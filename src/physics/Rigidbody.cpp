/*
 * Holds the settings and motion of a body and passes them to PhysicsWorld in three ways. Changes
 * to the make-up of the Bullet body drop it for a rebuild, frozen axes update its inertia in
 * place, and velocities, forces and targets wait in fields until PrepareBody takes them. Setters
 * of that last kind set MustWake, since a sleeping body would ignore the change. Results that
 * depend on colliders go through UpToDateState, which may build the body first.
 */
#include "physics/Rigidbody.h"

#include "physics/PhysicsWorld.h"

namespace Engine {

Rigidbody::Rigidbody() {
    _state->Body = this;
}

void Rigidbody::InvalidateBody() {
    Part<PhysicsWorld>().RebuildBody(*this);
}

void Rigidbody::SetMass(float mass) {
    // Written this way, the check rejects NaN as well as 0 and negative values.
    if (!(mass > 0))
        throw ArgumentOutOfRangeError("mass");
    _mass = mass;
    InvalidateBody();
}

Vector3 Rigidbody::CenterOfMass() const {
    if (_centerOfMass)
        return *_centerOfMass;
    // The stored centre includes the scale; dividing brings it back to object space.
    return _state->MovesObject ? Part<PhysicsWorld>().UpToDateState(*this).CenterOfMass / _state->Scale
                               : Vector3(0);
}

void Rigidbody::SetCenterOfMass(const Vector3& center) {
    _centerOfMass = center;
    InvalidateBody();
}

void Rigidbody::SetGravity(bool hasGravity) {
    _hasGravity = hasGravity;
    _state->MustWake = true;
}

void Rigidbody::SetFrozenRotation(const FrozenAxes& axes) {
    if (_frozenRotation == axes)
        return;
    _frozenRotation = axes;
    _state->MustWake = true;
    Part<PhysicsWorld>().ApplyInertia(*_state);
}

void Rigidbody::SetKinematic(bool isKinematic) {
    if (_isKinematic == isKinematic)
        return;
    _isKinematic = isKinematic;
    // Speed from the old mode must not carry over into the new one.
    _velocity = _angularVelocity = Vector3(0);
    InvalidateBody();
    // Meshes are convex hulls on bodies that are not kinematic.
    if (_state->MovesObject)
        Part<PhysicsWorld>().RebuildColliders(Node());
}

void Rigidbody::SetCollides(bool collides) {
    if (std::exchange(_collides, collides) != collides)
        InvalidateBody();
}

void Rigidbody::SetVelocity(const Vector3& velocity) {
    _velocity = velocity;
    _state->MustWake = true;
}

void Rigidbody::SetAngularVelocity(const Vector3& velocity) {
    _angularVelocity = velocity;
    _state->MustWake = true;
}

Vector3 Rigidbody::VelocityAt(const Vector3& point) const {
    // Turning at 2 about y, a point 3 along x from the centre gains a velocity of -6 along z.
    return _velocity + Cross(_angularVelocity, point - WorldCenterOfMass());
}

void Rigidbody::AddForce(const Vector3& force, ForceMode mode) {
    // A force is gathered for the step; the other modes change the velocity at once. An impulse of
    // 10 on a mass of 2 adds 5.
    if (mode == ForceMode::Force)
        _force += force;
    else
        _velocity += mode == ForceMode::Impulse ? force / _mass : force;
    _state->MustWake = true;
}

void Rigidbody::AddForceAt(const Vector3& force, const Vector3& point, ForceMode mode) {
    const Vector3 turning = Cross(point - WorldCenterOfMass(), force);
    AddForce(force, mode);
    // A change of velocity acts like an impulse of that change times the mass.
    if (mode == ForceMode::VelocityChange)
        AddTorque(turning * _mass, ForceMode::Impulse);
    else
        AddTorque(turning, mode);
}

void Rigidbody::AddTorque(const Vector3& torque, ForceMode mode) {
    if (mode == ForceMode::Force)
        _torque += torque;
    else if (mode == ForceMode::VelocityChange)
        _angularVelocity += torque;
    else if (_state->MovesObject)
        _angularVelocity += Part<PhysicsWorld>().UpToDateState(*this).AngularVelocityChange(torque);
    _state->MustWake = true;
}

void Rigidbody::MoveTo(const Vector3& position) {
    _nextPosition = position;
    _state->MustWake = true;
}

void Rigidbody::TurnTo(const Quaternion& rotation) {
    _nextRotation = Normalized(rotation);
    _state->MustWake = true;
}

Vector3 Rigidbody::WorldCenterOfMass() const {
    if (!_state->MovesObject)
        return Transform().ToWorld(CenterOfMass());
    const Detail::MoverState& state = Part<PhysicsWorld>().UpToDateState(*this);
    return state.CenterOf(state.Current).Position;
}

Vector3 Rigidbody::PredictedVelocity() const {
    const Vector3 gravity = _hasGravity ? Physics::Gravity() : Vector3(0);
    // Leaves out damping and contacts, which the step still applies.
    return _velocity + (gravity + _force / _mass) * Clock::StepLength();
}

Vector3 Rigidbody::PredictedAngularVelocity() const {
    if (!_state->MovesObject)
        return _angularVelocity;
    return _angularVelocity +
           Part<PhysicsWorld>().UpToDateState(*this).AngularVelocityChange(_torque) * Clock::StepLength();
}

float Rigidbody::InverseMassAt(const Vector3& point, const Vector3& direction) const {
    // 0 stands for an infinite mass, as no impulse moves such a body.
    if (!_state->MovesObject || _isKinematic)
        return 0;
    const Vector3 arm = point - WorldCenterOfMass();
    const Vector3 turn =
        Part<PhysicsWorld>().UpToDateState(*this).AngularVelocityChange(Cross(arm, direction));
    // The second term is the share from turning. It is 0 if the direction passes through the
    // centre of mass.
    return 1 / _mass + Dot(Cross(turn, arm), direction);
}

}
