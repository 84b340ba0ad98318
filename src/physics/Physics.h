#pragma once

#include "engine/core/Event.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"

#include <functional>
#include <limits>
#include <optional>
#include <span>
#include <vector>

namespace Engine {

enum class Triggers : bool { Ignored, Included };

// Which colliders a cast or an overlap looks at.
struct CastFilter {
    LayerMask Layers = LayerMask::All();
    Engine::Triggers Triggers = Engine::Triggers::Ignored;
    // Any other condition, if there is one. It must not change the scene.
    std::function<bool(Collider&)> Accepts;
};

// Questions to the colliders of the running engine. They are found where their objects have been put, at
// once; bodies and motors where they really are, not where they are shown on their way. What a cast begins in
// is no hit. A buffer takes as many answers as it has room for: the number comes back.
class Physics {
public:
    static constexpr float Endless = std::numeric_limits<float>::infinity();

    // The nearest hit of a ray, or of a sphere whose centre goes along it.
    static std::optional<RaycastHit> Raycast(
        const Ray& ray, float length = Endless, const CastFilter& filter = {});
    static std::optional<RaycastHit> SphereCast(
        const Ray& ray, float radius, float length = Endless, const CastFilter& filter = {});

    // All hits, one for each collider, the nearest first. The farthest are left out if there is too little
    // room.
    static int Raycast(
        const Ray& ray, std::span<RaycastHit> hits, float length = Endless, const CastFilter& filter = {});
    static int SphereCast(const Ray& ray, float radius, std::span<RaycastHit> hits, float length = Endless,
        const CastFilter& filter = {});

    static int OverlapSphere(const Vector3& center, float radius, std::span<Handle<Collider>> colliders,
        const CastFilter& filter = {});

    // The surfaces of all colliders whose bounds touch a box, also what reaches out of it: three corners for
    // each triangle, in the order of a mesh's, so that its front can be told. Round shapes are given roughly.
    static std::vector<Vector3> Surfaces(const Bounds& box, const CastFilter& filter = {});

    // What falls gets faster by this in a second.
    static const Vector3& Gravity();
    static void SetGravity(const Vector3& gravity);

    // No body turns faster than this, in radians a second.
    static float HighestTurningSpeed();
    static void SetHighestTurningSpeed(float radiansPerSecond);

    // Raised in each step after the motors have moved and before the bodies do. Whoever drives bodies, as
    // wheels do, finds all other forces of the step on them here and adds its own.
    static EventPort<void()>& BodiesWillMove();
};

}
