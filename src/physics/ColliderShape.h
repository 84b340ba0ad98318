#pragma once

#include "engine/graphics/Mesh.h"

#include <btBulletDynamicsCommon.h>

// Shapes as Bullet knows them. For the sources of this folder only: no header that others include may lead
// here.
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

// The shape of one collider in the axes of its object, scaled.
struct ColliderShape {
    // Convex, or the triangles of a mesh.
    std::unique_ptr<btCollisionShape> Shape;
    // Where the shape's own origin lies from the object's place.
    Vector3 Center{0};
    // From there to the centre of mass.
    Vector3 MassCenter{0};
    float Volume = 0;
    std::shared_ptr<Triangles> Source;

    static std::unique_ptr<ColliderShape> Box(const Vector3& center, const Vector3& size);
    static std::unique_ptr<ColliderShape> Sphere(const Vector3& center, float radius);
    static std::unique_ptr<ColliderShape> Capsule(const Vector3& center, float radius, float height);
    static std::unique_ptr<ColliderShape> Mesh(const Engine::Mesh& mesh, const Vector3& scale);
    static std::unique_ptr<ColliderShape> Hull(const Engine::Mesh& mesh, const Vector3& scale);
};

// Where something that was cast meets a shape.
struct Touch {
    float Distance = 0;
    btVector3 Point;
    // From the shape to what was cast.
    btVector3 Normal;
};

// A point, sphere, capsule or any other convex shape at a place, to be held against others.
struct Probe {
    const btConvexShape& Shape;
    btTransform Place;

    // The first touch on the way, unless the probe begins in the shape.
    std::optional<Touch> Cast(const btVector3& direction, float length, const btCollisionShape& shape,
        const btTransform& place) const;
    bool Overlaps(const btCollisionShape& shape, const btTransform& place) const;
    // The shortest way out of the shape.
    std::optional<btVector3> WayOut(const btCollisionShape& shape, const btTransform& place) const;
};

// The same for a ray.
std::optional<Touch> CastRay(const btVector3& origin, const btVector3& direction, float length,
    const btCollisionShape& shape, const btTransform& place);

}
