#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// What grows and stands in the south of the square: bushes and flowers around the pond, and a lookout.
void AddGarden(Engine::SceneNode& garden);

}
