#pragma once

#include "physics/PhysicsWorld.h"

// How the physics world sees objects. For the sources of this folder only.
namespace Engine::Detail {

// What runs into what. Colliders of a mover do not by themselves: its body does. They, and triggers, are in
// the tree only to be found.
enum CollisionGroup { Standing = 1, Free = 2, Driven = 4, Found = 8 };

btTransform ToTransform(const Pose& pose);
Pose PlaceOf(const Transform& transform);

// How large the object is in the world along its own axes; below zero where it is mirrored.
Vector3 ScaleOf(const Transform& transform);

bool AreNear(const Vector3& a, const Vector3& b, float tolerance);
bool AreNear(const Quaternion& a, const Quaternion& b);

// What is left of a turn about the object's own axes.
Vector3 WithoutFrozen(const Vector3& vector, const FrozenAxes& frozen);

bool IsSolid(const ColliderState& state);

}
