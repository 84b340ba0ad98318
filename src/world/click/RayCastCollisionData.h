#pragma once

#include "engine/physics/Collider.h"

namespace Quenlow::Zimbary::Gameplay::InputSystem::WorldClick::Data {

// One thing that a click on the world can mean: a collider near the point where the click's ray met
// something.
struct RayCastCollisionData {
    Engine::Handle<Engine::Collider> CollidedTo;
    // What the ray met there, which may be another collider.
    Engine::RaycastHit RaycastHit;

    // Whether there is no target at all, as in a value that nobody has set.
    bool IsEmpty() const {
        return !CollidedTo && !RaycastHit.Collider && RaycastHit.Point == Engine::Vector3() &&
               RaycastHit.Normal == Engine::Vector3() && RaycastHit.Distance == 0;
    }

    // Whether things can be put down there: the surface looks up, or nearly so.
    bool IsFlat() const { return static_cast<double>(RaycastHit.Normal.y) > 0.9; }
};

}
