#include "physics/Surroundings.h"

#include "physics/MeshCollider.h"
#include "physics/PhysicsWorld.h"

#include <BulletCollision/CollisionShapes/btScaledBvhTriangleMeshShape.h>

namespace Engine::Detail {

namespace {

Point ToPoint(const btVector3& vector) {
    return {vector.x(), vector.y(), vector.z()};
}

// Adds the triangles of one collider; mirrored ones have their corners the other way round.
class TriangleAdder final : public btTriangleCallback {
public:
    TriangleAdder(const ColliderState& state, std::vector<Solid>& solids)
        : _collider(state.Collider)
        , _place(state.Object.getWorldTransform())
        , _isMirrored(state.Scale.x * state.Scale.y * state.Scale.z < 0)
        , _solids(solids) {}

    void processTriangle(btVector3* corners, int, int) override {
        const auto corner = [&](int index) { return ToPoint(_place * corners[index]); };
        const std::array<Point, 3> triangle{corner(0), corner(_isMirrored ? 2 : 1), corner(_isMirrored ? 1 : 2)};
        const Point front = glm::cross(triangle[1] - triangle[0], triangle[2] - triangle[0]);
        const double size = glm::length(front);
        if (size > 1e-9)
            _solids.emplace_back(_collider, Solid::Triangle{triangle, front / size});
    }

private:
    Collider& _collider;
    const btTransform& _place;
    const bool _isMirrored;
    std::vector<Solid>& _solids;
};

void AddTriangles(
    const ColliderState& state, const btVector3& minimum, const btVector3& maximum, std::vector<Solid>& solids) {
    // The box around the world's box, in the axes of the mesh.
    const btTransform toMesh = state.Object.getWorldTransform().inverse();
    const btVector3 half = (maximum - minimum) * 0.5f;
    const btMatrix3x3 axes = toMesh.getBasis().absolute();
    const btVector3 extent(half.dot(axes[0]), half.dot(axes[1]), half.dot(axes[2]));
    const btVector3 center = toMesh * ((minimum + maximum) * 0.5f);
    TriangleAdder adder(state, solids);
    static_cast<const btConcaveShape&>(*state.Shape->Shape)
        .processAllTriangles(&adder, center - extent, center + extent);
}

// A mesh on a body that moves freely has no tree of its triangles, and few of them.
void AddAllTriangles(const ColliderState& state, const Mesh& mesh, std::vector<Solid>& solids) {
    TriangleAdder adder(state, solids);
    const std::vector<Vector3>& positions = mesh.Positions();
    for (int part = 0; part < mesh.SubMeshCount(); ++part) {
        const Mesh::Indices& indices = mesh.SubMesh(part);
        for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
            btVector3 corners[3];
            for (std::size_t corner = 0; corner < 3; ++corner)
                corners[corner] = ToBullet(positions[indices[i + corner]] * state.Scale);
            adder.processTriangle(corners, 0, 0);
        }
    }
}

void AddSolids(
    const ColliderState& state, const btVector3& minimum, const btVector3& maximum, std::vector<Solid>& solids) {
    const btCollisionShape& shape = *state.Shape->Shape;
    const btTransform& place = state.Object.getWorldTransform();
    const Point center = ToPoint(place.getOrigin());
    // Bullet keeps rows, and these are the shape's axes.
    const btMatrix3x3 rows = place.getBasis().transpose();
    const glm::dmat3 axes(ToPoint(rows[0]), ToPoint(rows[1]), ToPoint(rows[2]));
    switch (shape.getShapeType()) {
    case BOX_SHAPE_PROXYTYPE: {
        const auto& box = static_cast<const btBoxShape&>(shape);
        solids.emplace_back(
            state.Collider, Solid::Box{center, axes, ToPoint(box.getHalfExtentsWithMargin())});
        break;
    }
    case SPHERE_SHAPE_PROXYTYPE: {
        const auto& sphere = static_cast<const btSphereShape&>(shape);
        solids.emplace_back(state.Collider, Solid::Round{{center, center}, sphere.getRadius()});
        break;
    }
    case CAPSULE_SHAPE_PROXYTYPE: {
        const auto& capsule = static_cast<const btCapsuleShape&>(shape);
        const Point half = axes[1] * static_cast<double>(capsule.getHalfHeight());
        solids.emplace_back(state.Collider, Solid::Round{{center - half, center + half}, capsule.getRadius()});
        break;
    }
    default:
        if (shape.isConcave())
            AddTriangles(state, minimum, maximum, solids);
        else if (const auto* collider = dynamic_cast<const MeshCollider*>(&state.Collider))
            AddAllTriangles(state, *collider->Mesh(), solids);
    }
}

}

void FindSolids(
    const Bounds& bounds, const std::function<bool(Collider&)>& accepts, std::vector<Solid>& solids) {
    auto& world = Part<PhysicsWorld>();
    world.Update();
    const btVector3 minimum = ToBullet(bounds.Min());
    const btVector3 maximum = ToBullet(bounds.Max());
    world.VisitBox(minimum, maximum, [&](const ColliderState& state) {
        if (state.Shape && !state.Collider.IsTrigger() && accepts(state.Collider))
            AddSolids(state, minimum, maximum, solids);
    });
}

}
