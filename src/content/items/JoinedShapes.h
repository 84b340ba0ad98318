#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Replaces all direct children that AddShape made by a single mesh. So the thing takes one draw call, and
// equal things are drawn together.
void JoinShapes(Engine::SceneNode& thing);

}
