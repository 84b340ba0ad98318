#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// A market stall with three things from the store. What the player has is not there.
void BuildStall(Engine::SceneNode& stall);

}
