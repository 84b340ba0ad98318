#include "physics/HingeJoint.h"

#include "physics/PhysicsWorld.h"

namespace Engine {

HingeJoint::HingeJoint()
    : _state(std::make_unique<State>()) {}

HingeJoint::~HingeJoint() = default;

void HingeJoint::OnEnabled() {
    Part<PhysicsWorld>().Add(*this);
}

void HingeJoint::OnDisabled() {
    Part<PhysicsWorld>().Remove(*this);
}

}
