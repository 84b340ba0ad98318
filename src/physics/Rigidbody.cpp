#include "physics/Rigidbody.h"

#include "physics/PhysicsWorld.h"

namespace Engine {

Rigidbody::Rigidbody() {
    _state->Body = this;
}

void Rigidbody::Change() {
    Part<PhysicsWorld>().Rebuild(*this);
}

void Rigidbody::SetMass(float mass) {
    if (!(mass > 0))
        throw ArgumentOutOfRangeError("mass");
    _mass = mass;
    Change();
}

Vector3 Rigidbody::CenterOfMass() const {
    if (_centerOfMass)
        return *_centerOfMass;
    return _state->IsLeading ? Part<PhysicsWorld>().Ready(*this).Center / _state->Scale : Vector3(0);
}

void Rigidbody::SetCenterOfMass(const Vector3& center) {
    _centerOfMass = center;
    Change();
}

void Rigidbody::SetGravity(bool hasGravity) {
    _hasGravity = hasGravity;
    _state->IsStirred = true;
}

void Rigidbody::SetFrozenRotation(const FrozenAxes& axes) {
    if (_frozenRotation == axes)
        return;
    _frozenRotation = axes;
    _state->IsStirred = true;
    Part<PhysicsWorld>().ApplyInertia(*_state);
}

void Rigidbody::SetKinematic(bool isKinematic) {
    if (_isKinematic == isKinematic)
        return;
    _isKinematic = isKinematic;
    _velocity = _angularVelocity = Vector3(0);
    Change();
    // A mesh has another shape on a body that moves freely.
    if (_state->IsLeading)
        Part<PhysicsWorld>().RenewColliders(Node());
}

void Rigidbody::SetCollides(bool collides) {
    if (std::exchange(_collides, collides) != collides)
        Change();
}

void Rigidbody::SetVelocity(const Vector3& velocity) {
    _velocity = velocity;
    _state->IsStirred = true;
}

void Rigidbody::SetAngularVelocity(const Vector3& velocity) {
    _angularVelocity = velocity;
    _state->IsStirred = true;
}

Vector3 Rigidbody::VelocityAt(const Vector3& point) const {
    return _velocity + Cross(_angularVelocity, point - WorldCenterOfMass());
}

void Rigidbody::AddForce(const Vector3& force, ForceMode mode) {
    if (mode == ForceMode::Force)
        _force += force;
    else
        _velocity += mode == ForceMode::Impulse ? force / _mass : force;
    _state->IsStirred = true;
}

void Rigidbody::AddForceAt(const Vector3& force, const Vector3& point, ForceMode mode) {
    const Vector3 turning = Cross(point - WorldCenterOfMass(), force);
    AddForce(force, mode);
    // A change of speed is an impulse on a body of this mass.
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
    else if (_state->IsLeading)
        _angularVelocity += Part<PhysicsWorld>().Ready(*this).Turned(torque);
    _state->IsStirred = true;
}

void Rigidbody::MoveTo(const Vector3& position) {
    _nextPosition = position;
    _state->IsStirred = true;
}

void Rigidbody::TurnTo(const Quaternion& rotation) {
    _nextRotation = Normalized(rotation);
    _state->IsStirred = true;
}

Vector3 Rigidbody::WorldCenterOfMass() const {
    if (!_state->IsLeading)
        return Transform().ToWorld(CenterOfMass());
    const Detail::MoverState& state = Part<PhysicsWorld>().Ready(*this);
    return state.CenterOf(state.Current).Position;
}

Vector3 Rigidbody::VelocityToCome() const {
    const Vector3 gravity = _hasGravity ? Physics::Gravity() : Vector3(0);
    return _velocity + (gravity + _force / _mass) * Clock::StepLength();
}

Vector3 Rigidbody::AngularVelocityToCome() const {
    if (!_state->IsLeading)
        return _angularVelocity;
    return _angularVelocity + Part<PhysicsWorld>().Ready(*this).Turned(_torque) * Clock::StepLength();
}

float Rigidbody::Yielding(const Vector3& point, const Vector3& direction) const {
    if (!_state->IsLeading || _isKinematic)
        return 0;
    const Vector3 arm = point - WorldCenterOfMass();
    const Vector3 turn = Part<PhysicsWorld>().Ready(*this).Turned(Cross(arm, direction));
    return 1 / _mass + Dot(Cross(turn, arm), direction);
}

}
