#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// The menus of the player's house and vehicle, at the left edge.
void BuildPropertyMenus(Engine::SceneNode& menus);

}
