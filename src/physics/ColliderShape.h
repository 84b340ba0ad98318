#pragma once

#include "engine/graphics/Mesh.h"

#include <btBulletDynamicsCommon.h>
#include <BulletCollision/CollisionShapes/btTriangleShape.h>

// Bullet's collision shapes. Only for the sources of this folder; public headers must not include this one.
namespace Engine::Detail {

inline btVector3 ToBullet(const Vector3& vector) {
    return {vector.x, vector.y, vector.z};
}

inline btQuaternion ToBullet(const Quaternion& rotation) {
    return {rotation.x, rotation.y, rotation.z, rotation.w};
}

inline Vector3 FromBullet(const btVector3& vector) {
    return {vector.x(), vector.y(), vector.z()};
}

inline Quaternion FromBullet(const btQuaternion& rotation) {
    return {rotation.w(), rotation.x(), rotation.y(), rotation.z()};
}

class Triangles;

// The scaled shape of one collider, in the axes of its object.
struct ColliderShape {
    // Either convex or a triangle mesh.
    std::unique_ptr<btCollisionShape> Shape;
    // The origin of the shape, relative to the object's position.
    Vector3 Center{0};
    // The centre of mass, relative to Center.
    Vector3 MassCenter{0};
    float Volume = 0;
    std::shared_ptr<Triangles> Source;

    static std::unique_ptr<ColliderShape> Box(const Vector3& center, const Vector3& size);
    static std::unique_ptr<ColliderShape> Sphere(const Vector3& center, float radius);
    static std::unique_ptr<ColliderShape> Capsule(const Vector3& center, float radius, float height);
    static std::unique_ptr<ColliderShape> Mesh(const Engine::Mesh& mesh, const Vector3& scale);
    static std::unique_ptr<ColliderShape> Hull(const Engine::Mesh& mesh, const Vector3& scale);
};

// Where a cast hit a shape.
struct CastHit {
    float Distance = 0;
    btVector3 Point;
    // Points away from the shape.
    btVector3 Normal;
};

// A convex shape at a place, to be cast at other shapes or tested for overlap with them.
struct Probe {
    const btConvexShape& Shape;
    btTransform Place;

    // The first hit within the length; none if the probe overlaps the shape at the start.
    std::optional<CastHit> Cast(const btVector3& direction, float length, const btCollisionShape& shape,
        const btTransform& place) const;
    bool Overlaps(const btCollisionShape& shape, const btTransform& place) const;
};

// Like Probe::Cast, for a ray.
std::optional<CastHit> CastRay(const btVector3& origin, const btVector3& direction, float length,
    const btCollisionShape& shape, const btTransform& place);

// Adds the triangles of a shape's surface, three corners each, in the world.
void AddSurface(const btCollisionShape& shape, const btTransform& place, std::vector<Vector3>& corners);

// Calls visit(triangle, normal), both in the axes of the mesh, for each triangle that a box in the world may
// touch.
template <class F>
void VisitTriangles(const btCollisionShape& mesh, const btTransform& place, const btVector3& minimum,
    const btVector3& maximum, const F& visit) {
    class Visitor : public btTriangleCallback {
    public:
        Visitor(const F& each, float side)
            : _each(each)
            , _side(side) {}

        void processTriangle(btVector3* corners, int, int) override {
            btTriangleShape triangle(corners[0], corners[1], corners[2]);
            triangle.setMargin(0);
            btVector3 normal = (corners[1] - corners[0]).cross(corners[2] - corners[0]);
            if (normal.fuzzyZero())
                return;
            _each(triangle, normal.normalized() * _side);
        }

    private:
        const F& _each;
        const float _side;
    };

    // The bounds of the box in the axes of the mesh.
    const btTransform toMesh = place.inverse();
    const btVector3 center = toMesh * ((minimum + maximum) * 0.5f);
    const btVector3 half = (maximum - minimum) * 0.5f;
    const btVector3 extent = half.dot3(
        toMesh.getBasis()[0].absolute(), toMesh.getBasis()[1].absolute(), toMesh.getBasis()[2].absolute());
    // The triangles of a mirrored mesh are wound the other way round.
    const btVector3& scale = mesh.getLocalScaling();
    Visitor visitor(visit, std::copysign(1.0f, scale.x() * scale.y() * scale.z()));
    static_cast<const btConcaveShape&>(mesh).processAllTriangles(&visitor, center - extent, center + extent);
}

}
