#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// The middle and the radius of a level circle beyond the road, for a building of its own.
inline constexpr Engine::Vector3 LevelGround(-54, 0, 34);
inline constexpr float LevelRadius = 9;

// The point of the hills' ground at a distance along the road and a distance outwards from it.
Engine::Vector3 GroundAt(float along, float out);

// How far outwards from the road the path through the hills runs, at a distance along the road.
float PathAt(float along);

// Adds two rings of hills with trees around the road, and a path between them. Players can walk on the inner
// ring but cannot cross the outer one.
void AddHills(Engine::SceneNode& hills);

}
