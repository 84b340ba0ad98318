#pragma once

#include "physics/Rigidbody.h"

namespace Engine {

// Joins the body beside it to another one, both where they stand in the first physics step after this was
// switched on: from then on they only turn against each other, about an axis through this object's place. The
// two don't collide.
class HingeJoint final : public Component {
public:
    using Needs = Rigidbody;

    Handle<Rigidbody> _connectedBody;
    // In this object's space.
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
