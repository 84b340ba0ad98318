#pragma once

#include "engine/scene/Transform.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

// The sea begins here: vehicles can't go below this x coordinate.
inline constexpr float OCEAN_LIMIT = -480;

// Above this sideways speed, in units per second, a car squeals, smokes and leaves skid marks.
inline constexpr float SlidingSpeed = 5;

// Below this speed, in units per second, a car that another player drives counts as standing.
inline constexpr float RemoteStandingSpeed = 0.01f;

// The speed, in units per second, that raises an engine's pitch by 1.
inline constexpr float SpeedOfPitch = 25;

inline void KeepOutOfOcean(Engine::Transform& vehicle) {
    const Engine::Vector3 position = vehicle.Position();
    if (position.x < OCEAN_LIMIT)
        vehicle.SetPosition({OCEAN_LIMIT, position.y, position.z});
}

}
