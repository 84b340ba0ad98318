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

// Which colliders a query considers.
struct CastFilter {
    LayerMask Layers = LayerMask::All();
    Engine::Triggers Triggers = Engine::Triggers::Ignored;
    // An additional condition, or none. It must not change the scene.
    std::function<bool(Collider&)> Accepts;
};

// Queries about the colliders of the running engine. Colliders whose objects were moved are found at their
// new places at once; those of bodies and motors at the real pose, not at the one shown. A cast does not hit
// a collider in which it begins. Functions that fill a buffer return the number of results.
class Physics {
public:
    static constexpr float Endless = std::numeric_limits<float>::infinity();

    // The nearest hit of a ray.
    static std::optional<RaycastHit> Raycast(
        const Ray& ray, float length = Endless, const CastFilter& filter = {});
    // The nearest hit of a sphere whose centre moves along the ray.
    static std::optional<RaycastHit> SphereCast(
        const Ray& ray, float radius, float length = Endless, const CastFilter& filter = {});

    // All hits, one for each collider, the nearest first. If the buffer is too small, the farthest are left
    // out.
    static int Raycast(
        const Ray& ray, std::span<RaycastHit> hits, float length = Endless, const CastFilter& filter = {});
    static int SphereCast(const Ray& ray, float radius, std::span<RaycastHit> hits, float length = Endless,
        const CastFilter& filter = {});

    static int OverlapSphere(const Vector3& center, float radius, std::span<Handle<Collider>> colliders,
        const CastFilter& filter = {});

    // The triangles of all colliders whose bounds touch the box, also those outside of it: three corners
    // each, in the winding of a mesh. Round shapes are approximated.
    static std::vector<Vector3> Surfaces(const Bounds& box, const CastFilter& filter = {});

    // The acceleration by gravity, in units a second squared.
    static const Vector3& Gravity();
    static void SetGravity(const Vector3& gravity);

    // The limit for the angular velocity of all bodies, in radians a second.
    static float HighestTurningSpeed();
    static void SetHighestTurningSpeed(float radiansPerSecond);

    // Raised in each physics step after the motors have moved and before the bodies do. Handlers that drive
    // bodies, as wheels do, add their forces here; all other forces of the step have been added before.
    static EventPort<void()>& BodiesWillMove();
};

}
