#pragma once

#include "physics/Solid.h"

#include <functional>

namespace Engine::Detail {

// Adds the pieces of all colliders in the box that are no triggers and are accepted.
void FindSolids(
    const Bounds& bounds, const std::function<bool(Collider&)>& accepts, std::vector<Solid>& solids);

}
