#pragma once

#include "physics/Rigidbody.h"

namespace Engine {

// Connects the body on the same object with another body, so that they only turn against each other about an
// axis through this object's position. Their relative pose in the first physics step after the joint was
// enabled is kept. The two bodies don't collide.
class HingeJoint final : public Component {
public:
    using Needs = Rigidbody;

    Handle<Rigidbody> _connectedBody;
    // In the space of this object.
    Vector3 _axis = Axis::Right;

    HingeJoint();
    ~HingeJoint() override;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class PhysicsWorld;
    struct State;

    std::unique_ptr<State> _state;
};

}
