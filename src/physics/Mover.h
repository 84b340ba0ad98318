#pragma once

#include "physics/ShapeCollider.h"

namespace Engine {

namespace Detail {
struct MoverState;
}

// What physics moves: a body or a character motor. It has the colliders on its object and below, up to the
// next mover; triggers don't count. A physics step finds its object where it really is; on the screen, and
// for everyone outside the steps, the object is on its way between the last two poses. Whoever sets the place
// of the object, or of one above it, moves the mover there, and it shows there at once.
//
// For whoever writes one: a motor's capsule is a CapsuleCollider on its object. Other bodies run into it,
// casts and triggers find it. A body beside a motor that is on only goes along.
class Mover : public Component {
public:
    ~Mover() override;

    // The mover that this collider belongs to, or none.
    static Handle<Mover> Of(const Collider& collider);

    // Where the object really is.
    Vector3 RealPosition() const;
    Quaternion RealRotation() const;

    // How fast what is at this point in the world moves with it.
    virtual Vector3 VelocityAt(const Vector3& point) const = 0;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;
    void OnParentChanged() override;

protected:
    Mover();

    // In each physics step, after all step callbacks: the motors' turn, those above first, then by creation.
    virtual void OnMotorStep() {}

    // For motors, in their turn: goes there by the end of this step and takes along or pushes what is in the
    // way. It is shown on its way there; to be there at once, set the object's place instead.
    void StepTo(const Vector3& position, const Quaternion& rotation);

private:
    friend class PhysicsWorld;
    friend class Rigidbody;

    std::unique_ptr<Detail::MoverState> _state;
};

}
