#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Lets the lamps of the street burn, and puts some more around the square. There is light behind the windows,
// too.
void AddLanterns(Engine::SceneNode& lanterns);

}
