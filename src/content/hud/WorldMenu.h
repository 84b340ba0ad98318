#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Adds the surface for taps on the world, with the menu of commands. It is a child of the area on which a
// drag turns the camera: the drag goes to that area and does not count as a tap.
void AddWorldMenu(Engine::SceneNode& lookArea);

}
