#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// The middle and the radius of a level circle beyond the road, for a building of its own.
inline constexpr Engine::Vector3 LevelGround(-54, 0, 34);
inline constexpr float LevelRadius = 9;

// Adds two rings of hills with trees around the road. Players can walk on the inner ring but cannot cross the
// outer one.
void AddHills(Engine::SceneNode& hills);

}
