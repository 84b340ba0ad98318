/*
 * Collects the colliders in a box as simple convex solids in double precision. FindSolids brings
 * the world up to date, visits the colliders in the box and hands the accepted ones to AddSolids,
 * which chooses by the type of the Bullet shape. Boxes, spheres and capsules become one solid
 * each, while meshes are split into triangles by AddTriangle. Results are appended, so solids
 * already in the list stay there.
 */
#include "physics/Surroundings.h"

#include "physics/MeshCollider.h"
#include "physics/PhysicsWorld.h"

namespace Engine::Detail {

namespace {

Vector3d ToVector3d(const btVector3& vector) {
    return {vector.x(), vector.y(), vector.z()};
}

// The corners and the normal are in the collider's axes.
void AddTriangle(const ColliderState& state, const std::array<btVector3, 3>& corners, const btVector3& normal,
    std::vector<Solid>& solids) {
    const btTransform& place = state.Object.getWorldTransform();
    std::array<Vector3d, 3> placed;
    std::ranges::transform(
        corners, placed.begin(), [&](const btVector3& corner) { return ToVector3d(place * corner); });
    // A function rather than a value, because swapping two corners below turns the result round.
    const auto cross = [&] { return glm::cross(placed[1] - placed[0], placed[2] - placed[0]); };
    // The triangles of a mirrored mesh are wound the other way round.
    if (glm::dot(cross(), ToVector3d(place.getBasis() * normal)) < 0)
        std::swap(placed[1], placed[2]);
    // The corners now run counterclockwise around the normal, which the search for the closest
    // point on a triangle relies on to tell inside from outside.
    solids.emplace_back(state.Collider, Solid::Triangle{placed, glm::normalize(cross())});
}

// On a body that moves freely, Bullet has the convex hull of a mesh instead of its triangles. So all
// triangles are added; such meshes are small.
void AddAllTriangles(const ColliderState& state, const Mesh& mesh, std::vector<Solid>& solids) {
    // A scale such as (-1, 1, 1) mirrors the corners and so flips their cross product. The factor
    // of -1 turns the normal back to the front, and AddTriangle then reorders the corners to
    // match.
    const float side = std::copysign(1.0f, state.Scale.x * state.Scale.y * state.Scale.z);
    for (int part = 0; part < mesh.SubMeshCount(); ++part) {
        const Mesh::Indices& indices = mesh.SubMesh(part);
        for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
            const auto corner = [&](std::size_t index) {
                return ToBullet(mesh.Positions()[indices[i + index]] * state.Scale);
            };
            const btVector3 normal = (corner(1) - corner(0)).cross(corner(2) - corner(0)) * side;
            // A triangle without area has no direction, and normalizing its normal would fail.
            if (!normal.fuzzyZero())
                AddTriangle(state, {corner(0), corner(1), corner(2)}, normal, solids);
        }
    }
}

void AddSolids(const ColliderState& state, const btVector3& minimum, const btVector3& maximum,
    std::vector<Solid>& solids) {
    const btCollisionShape& shape = *state.Shape->Shape;
    const btTransform& place = state.Object.getWorldTransform();
    const Vector3d center = ToVector3d(place.getOrigin());
    // Bullet stores matrices by rows; the columns are the axes of the shape.
    const btMatrix3x3 rows = place.getBasis().transpose();
    const glm::dmat3 axes(ToVector3d(rows[0]), ToVector3d(rows[1]), ToVector3d(rows[2]));
    switch (shape.getShapeType()) {
    case BOX_SHAPE_PROXYTYPE: {
        const auto& box = static_cast<const btBoxShape&>(shape);
        // Bullet keeps the collision margin inside the box's size, so the extents with the margin
        // are the full ones.
        solids.emplace_back(
            state.Collider, Solid::Box{center, axes, ToVector3d(box.getHalfExtentsWithMargin())});
        break;
    }
    case SPHERE_SHAPE_PROXYTYPE: {
        const auto& sphere = static_cast<const btSphereShape&>(shape);
        // A sphere is a capsule whose core has both ends in the same place.
        solids.emplace_back(state.Collider, Solid::Capsule{{center, center}, sphere.getRadius()});
        break;
    }
    case CAPSULE_SHAPE_PROXYTYPE: {
        const auto& capsule = static_cast<const btCapsuleShape&>(shape);
        // Bullet's capsule stands along its Y axis, and its half height reaches only to the centre
        // of a cap, just as the core does.
        const Vector3d half = axes[1] * static_cast<double>(capsule.getHalfHeight());
        solids.emplace_back(
            state.Collider, Solid::Capsule{{center - half, center + half}, capsule.getRadius()});
        break;
    }
    default:
        // A concave shape can hold many triangles, so the box limits which ones are visited.
        if (shape.isConcave())
            VisitTriangles(
                shape, place, minimum, maximum, [&](const btTriangleShape& each, const btVector3& normal) {
                    AddTriangle(state, {each.m_vertices1[0], each.m_vertices1[1], each.m_vertices1[2]},
                        normal, solids);
                });
        else if (const auto* collider = dynamic_cast<const MeshCollider*>(&state.Collider))
            AddAllTriangles(state, *collider->Mesh(), solids);
    }
}

}

void FindSolids(
    const Bounds& bounds, const std::function<bool(Collider&)>& accepts, std::vector<Solid>& solids) {
    auto& world = Part<PhysicsWorld>();
    world.SyncTransforms();
    const btVector3 minimum = ToBullet(bounds.Min());
    const btVector3 maximum = ToBullet(bounds.Max());
    world.VisitBox(minimum, maximum, [&](const ColliderState& state) {
        // The shape is tested first because AddSolids dereferences it. The caller's filter is
        // asked only about colliders that have a shape and are no triggers.
        if (state.Shape && !state.Collider.IsTrigger() && accepts(state.Collider))
            AddSolids(state, minimum, maximum, solids);
    });
}

}
