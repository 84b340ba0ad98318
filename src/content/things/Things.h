#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Puts everything into the square that players can use there.
void AddThings(Engine::SceneNode& square);

}
