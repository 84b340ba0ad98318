#pragma once

#include "physics/PhysicsWorld.h"

// Conversions of poses and scales. Only for the sources of this folder.
namespace Engine::Detail {

// What collides with what. Colliders that belong to a mover don't collide themselves; the mover's body does.
// They and triggers are only in the search tree for queries.
enum CollisionGroup { Static = 1, Dynamic = 2, Kinematic = 4, QueryOnly = 8 };

btTransform ToTransform(const Pose& pose);
Pose WorldPose(const Transform& transform);

// The scale in the world along the object's own axes; negative where the object is mirrored.
Vector3 WorldScaleOf(const Transform& transform);

bool AreNear(const Vector3& a, const Vector3& b, float tolerance);
bool AreNear(const Quaternion& a, const Quaternion& b);

// Sets the components about frozen axes to zero. The vector is in the object's own axes.
Vector3 WithoutFrozen(const Vector3& vector, const FrozenAxes& frozen);

bool IsSolid(const ColliderState& state);

}
