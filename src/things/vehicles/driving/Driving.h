#pragma once

#include "engine/scene/Transform.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

// West of this lies the sea.
inline constexpr float OCEAN_LIMIT = -480;

// Faster to the side, in units a second, a car squeals, smokes and leaves marks.
inline constexpr float SlidingSpeed = 5;

// Units a second: slower, a car that somebody else steers stands.
inline constexpr float RemoteStandingSpeed = 0.01f;

// So much speed lifts the pitch of an engine by 1.
inline constexpr float SpeedOfPitch = 25;

inline void KeepOutOfOcean(Engine::Transform& vehicle) {
    const Engine::Vector3 position = vehicle.Position();
    if (position.x < OCEAN_LIMIT)
        vehicle.SetPosition({OCEAN_LIMIT, position.y, position.z});
}

}
