#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Adds everything that players can use on the square.
void AddThings(Engine::SceneNode& square);

}
