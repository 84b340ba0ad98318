#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Adds the garden south of the square: bushes and flowers around the pond, and a lookout.
void AddGarden(Engine::SceneNode& garden);

}
