#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// A board with the town's news between two posts, under a small roof. Its front looks along the object's -z.
void BuildNewsBoard(Engine::SceneNode& board);

}
