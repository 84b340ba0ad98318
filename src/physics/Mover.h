#pragma once

#include "physics/ShapeCollider.h"

namespace Engine {

namespace Detail {
struct MoverState;
}

// Base of everything that physics moves: bodies and character motors. A mover owns the colliders on its
// object and on the objects below, up to the next mover; triggers add nothing to its shape. Within a physics
// step the object has its real pose. At all other times the object is shown between the last two poses.
// Setting the place of the object, or of one above it, moves the mover there at once.
//
// For authors of motors: the motor's capsule is a CapsuleCollider on its object. Bodies collide with it,
// casts and triggers find it. While a motor is on, a body on the same object only follows it.
class Mover : public Component {
public:
    ~Mover() override;

    // The mover to which the collider belongs, or none.
    static Handle<Mover> Of(const Collider& collider);

    // The pose that physics uses, not the one that is shown between two steps.
    Vector3 RealPosition() const;
    Quaternion RealRotation() const;

    // The velocity of a point that moves along with the mover. The point is in the world.
    virtual Vector3 VelocityAt(const Vector3& point) const = 0;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;
    void OnParentChanged() override;

protected:
    Mover();

    // Called in each physics step after all step callbacks: motors higher in the scene first, then in order
    // of creation.
    virtual void OnMotorStep() {}

    // To be called from OnMotorStep: moves there by the end of this step, carrying or pushing what is in the
    // way. The motion is shown smoothly; to teleport, set the place of the object instead.
    void StepTo(const Vector3& position, const Quaternion& rotation);

private:
    friend class PhysicsWorld;
    friend class Rigidbody;

    std::unique_ptr<Detail::MoverState> _state;
};

}
