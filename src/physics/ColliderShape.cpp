/*
 * Builds Bullet shapes for boxes, spheres, capsules, meshes and convex hulls, and answers casts,
 * overlap tests and surface queries on them. Convex targets are measured with GapBetween, which
 * CastAtConvex repeats while it moves the probe forward. For a mesh, the probe is tested against
 * single triangles near it, each as a convex shape; rays use Bullet's own mesh raycast instead.
 * Any shape that is not convex is taken to be a scaled triangle mesh. Colliders of one mesh share
 * its search tree, and each mesh shape holds a reference that keeps the tree alive.
 */
#include "physics/ColliderShape.h"

#include "engine/core/Runtime.h"

#include <BulletCollision/CollisionDispatch/btInternalEdgeUtility.h>
#include <BulletCollision/CollisionShapes/btConvexHullShape.h>
#include <BulletCollision/CollisionShapes/btScaledBvhTriangleMeshShape.h>
#include <BulletCollision/CollisionShapes/btShapeHull.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>
#include <BulletCollision/NarrowPhaseCollision/btRaycastCallback.h>
#include <LinearMath/btConvexHullComputer.h>

namespace Engine::Detail {

namespace {

// A cast that begins deeper than this in a shape does not hit it.
constexpr float LargestOverlap = 1e-3f;
// A cast ends when it is this near to a surface.
constexpr float ReachedDistance = 1e-4f;
// Thinner shapes are made this thick.
constexpr float LeastThickness = 1e-3f;

constexpr float Pi = std::numbers::pi_v<float>;

// Signs are dropped, so a mirrored size gives the same box: (2, 0, -3) becomes (2, 0.001, 3).
Vector3 ThickEnough(const Vector3& size) {
    return glm::max(glm::abs(size), Vector3(LeastThickness));
}

}

// The triangles of a mesh in a search tree. All colliders with this mesh share them, at any scale.
class Triangles {
public:
    explicit Triangles(const Mesh& mesh)
        : _positions(mesh.Positions()) {
        for (int i = 0; i < mesh.SubMeshCount(); ++i) {
            const Mesh::Indices& part = mesh.SubMesh(i);
            _indices.insert(_indices.end(), part.begin(), part.end());
        }
        // Bullet stores only pointers to the two arrays, so they must be complete here and must
        // not be resized afterwards.
        btIndexedMesh all;
        all.m_numTriangles = static_cast<int>(_indices.size() / 3);
        all.m_triangleIndexBase = reinterpret_cast<const unsigned char*>(_indices.data());
        all.m_triangleIndexStride = 3 * sizeof(_indices[0]);
        all.m_numVertices = static_cast<int>(_positions.size());
        all.m_vertexBase = reinterpret_cast<const unsigned char*>(_positions.data());
        all.m_vertexStride = sizeof(Vector3);
        _source.addIndexedMesh(all);
        _shape = std::make_unique<btBvhTriangleMeshShape>(&_source, true);
        // Lets bodies roll smoothly over the edges between triangles of one plane.
        btGenerateInternalEdgeInfo(_shape.get(), &_edges);
    }

    btBvhTriangleMeshShape& Shape() { return *_shape; }

private:
    const std::vector<Vector3> _positions;
    Mesh::Indices _indices;
    btTriangleIndexVertexArray _source;
    btTriangleInfoMap _edges;
    // Declared last so that it is destroyed first, while the data it points to still exists.
    std::unique_ptr<btBvhTriangleMeshShape> _shape;
};

namespace {

// The triangles in use, by id and version of their mesh.
struct KnownTriangles {
    // Weak references, so this map keeps no triangles alive by itself.
    std::map<std::pair<int, unsigned>, std::weak_ptr<Triangles>> ByMesh;

    std::shared_ptr<Triangles> For(const Mesh& mesh) {
        // Another version of a mesh gets its own entry, so shapes that hold the triangles of an
        // earlier version keep them unchanged.
        std::weak_ptr<Triangles>& known = ByMesh[{mesh.Id(), mesh.Version()}];
        std::shared_ptr<Triangles> triangles = known.lock();
        if (!triangles) {
            triangles = std::make_shared<Triangles>(mesh);
            known = triangles;
            // Cleans up only when a tree is built, not on each lookup. The new entry stays,
            // because the local pointer still holds its triangles.
            std::erase_if(ByMesh, [](const auto& entry) { return entry.second.expired(); });
        }
        return triangles;
    }
};

// The distance between two convex shapes; negative if their rounded edges overlap.
struct Gap {
    float Distance = 0;
    // Points from the second shape to the first.
    btVector3 Normal;
    // Lies on the surface of the second shape.
    btVector3 Point;
};

// None if the shapes overlap by more than their margins.
std::optional<Gap> GapBetween(const btConvexShape& first, const btTransform& firstPlace,
    const btConvexShape& second, const btTransform& secondPlace) {
    // The first shape becomes the origin, because precision is low far from the world's origin.
    const btVector3 origin = firstPlace.getOrigin();
    const btTransform a(firstPlace.getBasis());
    const btTransform b(secondPlace.getBasis(), secondPlace.getOrigin() - origin);
    btGjkEpaSolver2::sResults result;
    // The search needs a starting direction that is not zero, so the x axis serves when both
    // origins coincide.
    const btVector3 guess = b.getOrigin().fuzzyZero() ? btVector3(1, 0, 0) : -b.getOrigin();
    // Measures between the cores, which are the shapes without their margins, and fails once the
    // cores overlap. The core of a sphere is its centre, and its margin is the radius.
    if (!btGjkEpaSolver2::Distance(&first, a, &second, b, guess, result))
        return {};
    const btVector3 between = result.witnesses[0] - result.witnesses[1];
    const float length = between.length();
    // Too short a vector to give a reliable normal.
    if (length < 1e-6f)
        return {};
    const btVector3 normal = between / length;
    const float secondMargin = second.getMarginNonVirtual();
    // Takes off both margins and moves the point from the second core to its surface, then back to
    // world coordinates. Cores 1 apart with margins of 0.5 and 0.04 have a distance of 0.46.
    return Gap{length - first.getMarginNonVirtual() - secondMargin, normal,
        result.witnesses[1] + normal * secondMargin + origin};
}

// The direction must have unit length, since distances along it are compared with gaps in world
// units.
std::optional<CastHit> CastAtConvex(const btConvexShape& probe, btTransform at, const btVector3& direction,
    float length, const btConvexShape& shape, const btTransform& place) {
    const btVector3 origin = at.getOrigin();
    float distance = 0;
    std::optional<Gap> gap = GapBetween(probe, at, shape, place);
    // A slight overlap is allowed, so a probe that already touches the surface still hits it, at
    // distance 0.
    if (!gap || gap->Distance < -LargestOverlap)
        return {};
    // Conservative advancement: each round moves only as far as is certainly free.
    for (int round = 0; round < 64; ++round) {
        // The share of the motion that closes the gap. If there is none, the probe slides past or
        // moves away, and a convex shape can't come nearer again.
        const float approach = -direction.dot(gap->Normal);
        if (approach <= 1e-6f)
            return {};
        if (gap->Distance <= ReachedDistance)
            return CastHit{distance, gap->Point, gap->Normal};
        // The whole shape lies behind the plane at its nearest point, so the probe may go as far
        // as that plane. A gap of 1 with an approach of 0.5 allows a step of 1.999; the factor
        // below 1 stops it just short.
        distance += gap->Distance * 0.9995f / approach;
        if (distance > length)
            return {};
        at.setOrigin(origin + direction * distance);
        const std::optional<Gap> next = GapBetween(probe, at, shape, place);
        // The cores overlap now and give no normal, so those of the round before are used.
        if (!next)
            return CastHit{distance, gap->Point, gap->Normal};
        gap = next;
    }
    // A probe that is still closing in after the last round counts as a hit, not as a miss.
    return CastHit{distance, gap->Point, gap->Normal};
}

}

std::unique_ptr<ColliderShape> ColliderShape::Box(const Vector3& center, const Vector3& size) {
    const Vector3 thick = ThickEnough(size);
    // Bullet takes half the edge lengths, while the volume below uses the full ones.
    auto box = std::make_unique<btBoxShape>(ToBullet(thick * 0.5f));
    return std::make_unique<ColliderShape>(
        ColliderShape{std::move(box), center, Vector3(0), thick.x * thick.y * thick.z, {}});
}

std::unique_ptr<ColliderShape> ColliderShape::Sphere(const Vector3& center, float radius) {
    const float thick = std::max(radius, LeastThickness);
    return std::make_unique<ColliderShape>(ColliderShape{
        std::make_unique<btSphereShape>(thick), center, Vector3(0), 4 * Pi / 3 * thick * thick * thick, {}});
}

std::unique_ptr<ColliderShape> ColliderShape::Capsule(const Vector3& center, float radius, float height) {
    const float thick = std::max(radius, LeastThickness);
    // Bullet takes the distance between the centres of the caps, not the whole height. A radius of
    // 0.5 and a height of 2 leave 1; a height of 0.8 leaves 0, which makes a sphere.
    const float between = std::max(height - 2 * thick, 0.0f);
    // The volume is that of a cylinder and of the two caps, which together make one sphere.
    return std::make_unique<ColliderShape>(ColliderShape{std::make_unique<btCapsuleShape>(thick, between),
        center, Vector3(0), Pi * thick * thick * (between + 4 * thick / 3), {}});
}

std::unique_ptr<ColliderShape> ColliderShape::Mesh(const Engine::Mesh& mesh, const Vector3& scale) {
    std::shared_ptr<Triangles> triangles = Part<KnownTriangles>().For(mesh);
    // The scale belongs to this thin wrapper, so the tree below it needs no rebuilding for another
    // scale.
    auto shape = std::make_unique<btScaledBvhTriangleMeshShape>(&triangles->Shape(), ToBullet(scale));
    // The wrapper only points to the tree, so the triangles are handed over along with it.
    return std::make_unique<ColliderShape>(
        ColliderShape{std::move(shape), Vector3(0), Vector3(0), 0, std::move(triangles)});
}

std::unique_ptr<ColliderShape> ColliderShape::Hull(const Engine::Mesh& mesh, const Vector3& scale) {
    std::vector<Vector3> points = mesh.Positions();
    for (Vector3& point : points)
        point *= scale;
    const auto compute = [&](btConvexHullComputer& hull, float shrink) {
        // The last argument limits the shrinking to a tenth of the distance from the centre to the
        // nearest face: at 0.05 the hull shrinks by 0.005 at most. The result is the amount really
        // used, negative if no hull is left.
        return hull.compute(&points[0].x, sizeof(Vector3), static_cast<int>(points.size()), shrink, 0.1f);
    };
    auto shape = std::make_unique<btConvexHullShape>();
    // Bullet adds its margin around the corners, so the hull shrinks by the margin first, as far as it is
    // thick enough.
    btConvexHullComputer hull;
    shape->setMargin(std::max(compute(hull, 0.02f), 0.0f));
    // Fewer than four corners enclose no space, so the hull is computed again at full size.
    if (hull.vertices.size() < 4)
        compute(hull, 0);
    // Passing false puts off the bounding box, which is then computed once after the loop instead
    // of for each point.
    for (int i = 0; i < hull.vertices.size(); ++i)
        shape->addPoint(hull.vertices[i], false);
    shape->recalcLocalAabb();

    // The pyramids between one corner and all faces fill the hull.
    float volume = 0;
    btVector3 weighted(0, 0, 0);
    for (int i = 0; i < hull.faces.size(); ++i) {
        const btConvexHullComputer::Edge* const first = &hull.edges[hull.faces[i]];
        const btVector3& top = hull.vertices[0];
        const btVector3& a = hull.vertices[first->getSourceVertex()];
        // Splits the face into a fan of triangles around its corner a. A face a, p, q, r gives
        // a-p-q and a-q-r; the edge that leads back to a ends the loop.
        for (const auto* edge = first->getNextEdgeOfFace();
            edge->getTargetVertex() != first->getSourceVertex(); edge = edge->getNextEdgeOfFace()) {
            const btVector3& b = hull.vertices[edge->getSourceVertex()];
            const btVector3& c = hull.vertices[edge->getTargetVertex()];
            // A sixth of the triple product is the volume of the pyramid. The absolute value makes
            // the winding irrelevant, and faces that contain the top corner add 0.
            const float part = std::abs((a - top).dot((b - top).cross(c - top))) / 6;
            volume += part;
            // The centre of such a pyramid is the mean of its four corners, weighted here by its
            // volume.
            weighted += (top + a + b + c) * (part / 4);
        }
    }
    // A flat hull has no volume to divide by, so its centre falls back to the origin.
    const btVector3 center = volume > 0 ? weighted / volume : btVector3(0, 0, 0);
    return std::make_unique<ColliderShape>(
        ColliderShape{std::move(shape), Vector3(0), FromBullet(center), volume, {}});
}

std::optional<CastHit> Probe::Cast(
    const btVector3& direction, float length, const btCollisionShape& shape, const btTransform& place) const {
    if (shape.isConvex())
        return CastAtConvex(Shape, Place, direction, length, static_cast<const btConvexShape&>(shape), place);
    btVector3 minimum;
    btVector3 maximum;
    Shape.getAabb(Place, minimum, maximum);
    const btVector3 motion = direction * length;
    // Stretches the bounds over the whole way, only on the side towards which the probe moves. A
    // motion of -3 along x lowers the minimum by 3 and leaves the maximum alone.
    minimum += btVector3(std::min(motion.x(), 0.0f), std::min(motion.y(), 0.0f), std::min(motion.z(), 0.0f));
    maximum += btVector3(std::max(motion.x(), 0.0f), std::max(motion.y(), 0.0f), std::max(motion.z(), 0.0f));
    // A vector times a basis is multiplied by the transpose, which turns the world direction into
    // the frame of the mesh, where the triangle normals are given.
    const btVector3 localDirection = direction * place.getBasis();
    const btTransform localPlace = place.inverseTimes(Place);
    std::optional<CastHit> nearest;
    VisitTriangles(
        shape, place, minimum, maximum, [&](const btTriangleShape& triangle, const btVector3& normal) {
            // Triangles are solid only from their front.
            const float approach = -normal.dot(localDirection);
            if (approach <= 0)
                return;
            // Each hit shortens the cast for the triangles that follow, so a farther one can't
            // replace it.
            const float rest = nearest ? nearest->Distance : length;
            // The probe can't hit a triangle before it reaches its plane. This spares most triangles of level
            // ground the search for the closest points, which takes much longer.
            const btVector3 foremost =
                localPlace * Shape.localGetSupportingVertex(-normal * localPlace.getBasis());
            // Compares the height of the probe's foremost point above the plane with how far the
            // probe can sink towards it. At a height of 2, a rest of 3 with an approach of 0.5
            // reaches only 1.5, so the triangle is skipped.
            if (normal.dot(foremost - triangle.m_vertices1[0]) > rest * approach)
                return;
            if (const std::optional<CastHit> hit =
                    CastAtConvex(Shape, Place, direction, rest, triangle, place))
                nearest = hit;
        });
    return nearest;
}

bool Probe::Overlaps(const btCollisionShape& shape, const btTransform& place) const {
    const auto overlaps = [&](const btConvexShape& other) {
        const std::optional<Gap> gap = GapBetween(Shape, Place, other, place);
        // No gap means that even the cores overlap. Shapes that just touch, at a distance of 0,
        // don't count as overlapping.
        return !gap || gap->Distance < 0;
    };
    if (shape.isConvex())
        return overlaps(static_cast<const btConvexShape&>(shape));
    btVector3 minimum;
    btVector3 maximum;
    Shape.getAabb(Place, minimum, maximum);
    bool isFound = false;
    // Once a triangle overlaps, the remaining ones are no longer measured.
    VisitTriangles(shape, place, minimum, maximum,
        [&](const btTriangleShape& triangle, const btVector3&) { isFound = isFound || overlaps(triangle); });
    return isFound;
}

std::optional<CastHit> CastRay(const btVector3& origin, const btVector3& direction, float length,
    const btCollisionShape& shape, const btTransform& place) {
    if (shape.isConvex()) {
        // A sphere without a radius acts as a ray, so the rules of CastAtConvex for starts inside
        // a shape hold here too.
        btSphereShape point(0);
        return CastAtConvex(point, btTransform(btQuaternion::getIdentity(), origin), direction, length,
            static_cast<const btConvexShape&>(shape), place);
    }

    class Nearest : public btTriangleRaycastCallback {
    public:
        // Back faces are ignored, as in Probe::Cast.
        Nearest(const btVector3& from, const btVector3& to)
            : btTriangleRaycastCallback(from, to, kF_FilterBackfaces) {}

        // Bullet takes the returned fraction as the new limit and reports only nearer hits after
        // it, so the normal kept last belongs to the nearest triangle.
        btScalar reportHit(const btVector3& normal, btScalar fraction, int, int) override {
            Normal = normal;
            return fraction;
        }

        btVector3 Normal{0, 0, 0};
    };

    const auto& scaled = static_cast<const btScaledBvhTriangleMeshShape&>(shape);
    const btVector3& scale = scaled.getLocalScaling();
    const btTransform toShape = place.inverse();
    // The child mesh is unscaled, so both ends are brought into its frame and divided by the
    // scale. The fraction along the ray is the same in both frames, so it can be multiplied by the
    // world length below.
    Nearest nearest(toShape * origin / scale, toShape * (origin + direction * length) / scale);
    // performRaycast is not declared const, but does not change the mesh.
    const_cast<btBvhTriangleMeshShape*>(scaled.getChildShape())
        ->performRaycast(&nearest, nearest.m_from, nearest.m_to);
    // The fraction starts at 1 and falls only when something is hit.
    if (nearest.m_hitFraction >= 1)
        return {};
    const float distance = nearest.m_hitFraction * length;
    // Normals are divided by the scale where positions are multiplied, or they would tilt. With a
    // scale of (2, 1, 1), a surface along (1, -1, 0) runs along (2, -1, 0), and its normal (1, 1,
    // 0) becomes (0.5, 1, 0), which is still perpendicular.
    return CastHit{
        distance, origin + direction * distance, (place.getBasis() * (nearest.Normal / scale)).normalized()};
}

// Appends three world positions for each triangle and keeps what the list already holds.
void AddSurface(const btCollisionShape& shape, const btTransform& place, std::vector<Vector3>& corners) {
    // Adds a triangle, wound so that its front faces along the normal.
    const auto add = [&](const btVector3& a, const btVector3& b, const btVector3& c,
                         const btVector3& normal) {
        // The cross product of the edges points to the side from which the corners run
        // counterclockwise. If that is against the normal, b and c are swapped.
        const bool isTurned = (b - a).cross(c - a).dot(normal) < 0;
        for (const btVector3& corner : {a, isTurned ? c : b, isTurned ? b : c})
            corners.push_back(FromBullet(place * corner));
    };
    if (!shape.isConvex()) {
        btVector3 minimum;
        btVector3 maximum;
        // The bounds of the whole shape are used, so that no triangle is left out.
        shape.getAabb(place, minimum, maximum);
        VisitTriangles(
            shape, place, minimum, maximum, [&](const btTriangleShape& triangle, const btVector3& normal) {
                const btVector3* const vertices = triangle.m_vertices1;
                add(vertices[0], vertices[1], vertices[2], normal);
            });
        return;
    }
    // Approximates the convex shape by a hull of sample points, so round shapes come out with flat
    // facets.
    btShapeHull hull(static_cast<const btConvexShape*>(&shape));
    hull.buildHull(0);
    btVector3 center(0, 0, 0);
    // The mean of the corners lies inside the hull, so the way from it to a corner of a triangle
    // points outwards. That is enough as a normal for add, which looks only at the sign.
    for (int i = 0; i < hull.numVertices(); ++i)
        center += hull.getVertexPointer()[i] / static_cast<float>(hull.numVertices());
    for (int i = 0; i < hull.numTriangles(); ++i) {
        const unsigned int* const triangle = hull.getIndexPointer() + 3 * i;
        const btVector3& a = hull.getVertexPointer()[triangle[0]];
        add(a, hull.getVertexPointer()[triangle[1]], hull.getVertexPointer()[triangle[2]], a - center);
    }
}

}
