#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Builds the menus for the player's house and vehicle, at the left edge.
void BuildPropertyMenus(Engine::SceneNode& menus);

}
