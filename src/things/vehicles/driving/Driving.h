#pragma once

#include "engine/scene/Transform.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

// West of this lies the sea.
inline constexpr float OCEAN_LIMIT = -480;

// Faster to the side, in units a second, a car on a ball squeals, smokes and leaves marks.
inline constexpr float SlidingSpeed = 5;

inline void KeepOutOfOcean(Engine::Transform& vehicle) {
    const Engine::Vector3 position = vehicle.Position();
    if (position.x < OCEAN_LIMIT)
        vehicle.SetPosition({OCEAN_LIMIT, position.y, position.z});
}

}
