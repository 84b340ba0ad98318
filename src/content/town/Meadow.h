#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Adds grass, flowers and fences to the hills, so that the eye has a measure for the distance there.
void AddMeadow(Engine::SceneNode& meadow);

}
