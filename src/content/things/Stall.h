#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// A market stall with three things from the store. Things that the player owns are hidden.
void BuildStall(Engine::SceneNode& stall);

}
