#pragma once

#include "physics/Solid.h"

#include <functional>

namespace Engine::Detail {

// Adds the convex pieces of all accepted colliders that touch the box; triggers are left out.
void FindSolids(
    const Bounds& bounds, const std::function<bool(Collider&)>& accepts, std::vector<Solid>& solids);

}
