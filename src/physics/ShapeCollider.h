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

// Base of all colliders: a shape that is where its object is, as large as its object makes it, for as long as
// it is on. It belongs to the mover on its object or the next one above; without one it stands still, though
// its object may be moved.
class ShapeCollider : public Collider {
public:
    ~ShapeCollider() override;

    // None for the usual friction without any bounce.
    const Ref<PhysicsMaterial>& Material() const { return _material; }

    void SetMaterial(Ref<PhysicsMaterial> material) { _material = std::move(material); }

    void SetTrigger(bool isTrigger) override;

    // The body or character motor that it belongs to, or none.
    Handle<Mover> Owner() const;

    // The smallest box along the world's axes that holds it; empty while it is off.
    Engine::Bounds Bounds() const;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnParentChanged() override;

protected:
    // Whether the shape is a skin, or also what it encloses.
    enum class Inside : bool { Hollow, Filled };

    ShapeCollider();

    // The shape's own values have changed.
    void OnShapeChanged();

private:
    friend class PhysicsWorld;

    // The shape in the space of its object, which has this scale in the world; or none.
    virtual std::unique_ptr<Detail::ColliderShape> MakeShape(const Vector3& scale, Inside inside) const = 0;

    Ref<PhysicsMaterial> _material;
    std::unique_ptr<Detail::ColliderState> _state;
};

}
