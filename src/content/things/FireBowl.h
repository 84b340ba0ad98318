#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Builds a stone bowl with a fire, which players switch between off, low and high.
void BuildFireBowl(Engine::SceneNode& bowl);

}
