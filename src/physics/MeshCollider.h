#pragma once

#include "engine/graphics/Mesh.h"
#include "physics/ShapeCollider.h"

namespace Engine {

// The triangles of a mesh, solid only from their front. As a trigger, and on a body that is not kinematic,
// the collider is the convex hull of the mesh.
class MeshCollider final : public ShapeCollider {
public:
    const Ref<Engine::Mesh>& Mesh() const { return _mesh; }

    void SetMesh(Ref<Engine::Mesh> mesh);

private:
    std::unique_ptr<Detail::ColliderShape> MakeShape(const Vector3& scale, Inside inside) const override;

    Ref<Engine::Mesh> _mesh;
};

}
