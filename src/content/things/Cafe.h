#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Builds a small café with a garden and a terrace on its roof. Its front faces the object's -z.
void BuildCafe(Engine::SceneNode& cafe);

}
