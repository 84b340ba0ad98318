#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Adds the studio in which players' portraits are rendered, out of sight of all other cameras.
void AddPortraitStudio(Engine::SceneNode& parent);

}
