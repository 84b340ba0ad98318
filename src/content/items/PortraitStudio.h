#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Where the players' portraits are taken, far from everything that they see.
void AddPortraitStudio(Engine::SceneNode& parent);

}
