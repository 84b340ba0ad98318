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
    if (!_state->MovesObject)
        return Transform().Position();
    Part<PhysicsWorld>().SyncTransforms();
    return _state->Current.Position;
}

Quaternion Mover::RealRotation() const {
    if (!_state->MovesObject)
        return Transform().Rotation();
    Part<PhysicsWorld>().SyncTransforms();
    return _state->Current.Rotation;
}

void Mover::OnEnabled() {
    Part<PhysicsWorld>().SetMoverState(*this, true);
}

void Mover::OnDisabled() {
    Part<PhysicsWorld>().SetMoverState(*this, false);
}

void Mover::OnDestroyed() {
    Part<PhysicsWorld>().SetMoverState(*this, false, true);
}

void Mover::OnParentChanged() {
    Part<PhysicsWorld>().InvalidateOrder();
}

void Mover::StepTo(const Vector3& position, const Quaternion& rotation) {
    Part<PhysicsWorld>().StepTo(*this, {position, rotation});
}

}
