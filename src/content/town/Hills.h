#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Beyond the road, the ground is level in a circle of this radius, for a building of its own.
inline constexpr Engine::Vector3 LevelGround(-54, 0, 34);
inline constexpr float LevelRadius = 9;

// Two rings of hills with trees, around the road. They are solid, and nobody gets over the outer ones.
void AddHills(Engine::SceneNode& hills);

}
