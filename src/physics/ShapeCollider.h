#pragma once

#include "engine/physics/Collider.h"
#include "physics/PhysicsMaterial.h"

#include <memory>

namespace Engine {

class Mover;
class PhysicsWorld;

namespace Detail {
struct ColliderState;
struct ColliderShape;
}

// Base of all colliders that have a shape. The shape follows the place and scale of its object while the
// collider is on. The collider belongs to the mover on its object or on the nearest object above; without one
// it is static, though its object may be moved.
class ShapeCollider : public Collider {
public:
    ~ShapeCollider() override;

    // None means the usual friction and no bounce.
    const Ref<PhysicsMaterial>& Material() const { return _material; }

    void SetMaterial(Ref<PhysicsMaterial> material) { _material = std::move(material); }

    void SetTrigger(bool isTrigger) override;

    // The body or character motor to which the collider belongs, or none.
    Handle<Mover> Owner() const;

    // The bounds in the world; empty while the collider is off.
    Engine::Bounds Bounds() const;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnParentChanged() override;

protected:
    // Whether a mesh is a hollow surface or a filled convex hull.
    enum class Inside : bool { Hollow, Filled };

    ShapeCollider();

    // To be called after a change of the size, the centre or the mesh.
    void OnShapeChanged();

private:
    friend class PhysicsWorld;

    // Makes the shape in the axes of its object, scaled by the object's scale in the world. May return none.
    virtual std::unique_ptr<Detail::ColliderShape> MakeShape(const Vector3& scale, Inside inside) const = 0;

    Ref<PhysicsMaterial> _material;
    std::unique_ptr<Detail::ColliderState> _state;
};

}
