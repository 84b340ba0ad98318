#pragma once

#include "physics/Physics.h"

namespace Engine {

// A capsule anywhere in the world.
struct Capsule {
    // The centres of its two caps.
    Vector3 Bottom;
    Vector3 Top;
    float Radius = 0.5f;

    Capsule MovedBy(const Vector3& way) const { return {Bottom + way, Top + way, Radius}; }
};

// What a character motor asks about its surroundings, besides the casts of Physics. The same rules hold.

// The hits of a capsule that goes this way, one for each collider, in no particular order.
int CapsuleCast(const Capsule& capsule, const Vector3& direction, float length, std::span<RaycastHit> hits,
    const CastFilter& filter);

int OverlapCapsule(const Capsule& capsule, std::span<Handle<Collider>> colliders, const CastFilter& filter);

// The shortest way that takes the capsule out of the collider, or none if they don't overlap.
std::optional<Vector3> WayOut(const Capsule& capsule, const Collider& collider);

}
