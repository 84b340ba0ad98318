#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// The houses around the square. Nobody gets in, and they are seen from all sides.
void AddSquareHouses(Engine::SceneNode& square);

}
