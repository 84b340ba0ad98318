#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// A stone bowl in which a fire burns low, high or not at all.
void BuildFireBowl(Engine::SceneNode& bowl);

}
