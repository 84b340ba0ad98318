#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Builds a board with the town's news between two posts, under a small roof. Its front faces the object's -z.
void BuildNewsBoard(Engine::SceneNode& board);

}
