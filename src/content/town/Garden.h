#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// The street lamp beside the bench at the pond. It shows drivers that something stands there: their own car
// hides the bench from them.
inline constexpr Engine::Vector3 PondLamp(-0.6f, 0, -16.4f);

// Adds the garden south of the square: bushes and flowers around the pond, and a lookout.
void AddGarden(Engine::SceneNode& garden);

}
