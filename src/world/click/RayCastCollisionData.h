#pragma once

#include "engine/physics/Collider.h"

namespace Quenlow::Zimbary::Gameplay::InputSystem::WorldClick::Data {

// A possible target of a click on the world: a collider near the point where the click's ray hit something.
struct RayCastCollisionData {
    Engine::Handle<Engine::Collider> CollidedTo;
    // The ray's hit, which may be on another collider.
    Engine::RaycastHit RaycastHit;

    // Whether this has no target, like a default value.
    bool IsEmpty() const {
        return !CollidedTo && !RaycastHit.Collider && RaycastHit.Point == Engine::Vector3() &&
               RaycastHit.Normal == Engine::Vector3() && RaycastHit.Distance == 0;
    }

    // Whether things can be put down at this point: the surface faces upwards, or nearly so.
    bool IsFlat() const { return static_cast<double>(RaycastHit.Normal.y) > 0.9; }
};

}
