#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Adds the surface that takes taps on the world, with its menu. It lies below the area on which a drag looks
// around: the drag goes to that, and is no tap.
void AddWorldMenu(Engine::SceneNode& lookArea);

}
