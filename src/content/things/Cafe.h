#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// A small café with a garden and a terrace on its roof. Its front looks along the object's -z.
void BuildCafe(Engine::SceneNode& cafe);

}
