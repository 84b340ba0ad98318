#include "physics/Mover.h"

#include "physics/PhysicsWorld.h"

namespace Engine {

Mover::Mover()
    : _state(std::make_unique<Detail::MoverState>(*this)) {}

Mover::~Mover() = default;

Handle<Mover> Mover::Of(const Collider& collider) {
    const auto* shape = dynamic_cast<const ShapeCollider*>(&collider);
    return shape ? shape->Owner() : nullptr;
}

Vector3 Mover::RealPosition() const {
    if (!_state->IsLeading)
        return Transform().Position();
    Part<PhysicsWorld>().Update();
    return _state->Current.Position;
}

Quaternion Mover::RealRotation() const {
    if (!_state->IsLeading)
        return Transform().Rotation();
    Part<PhysicsWorld>().Update();
    return _state->Current.Rotation;
}

void Mover::OnEnabled() {
    Part<PhysicsWorld>().Switch(*this, true);
}

void Mover::OnDisabled() {
    Part<PhysicsWorld>().Switch(*this, false);
}

void Mover::OnDestroyed() {
    Part<PhysicsWorld>().Switch(*this, false, true);
}

void Mover::OnParentChanged() {
    Part<PhysicsWorld>().Rehang();
}

void Mover::StepTo(const Vector3& position, const Quaternion& rotation) {
    Part<PhysicsWorld>().StepTo(*this, {position, rotation});
}

}
