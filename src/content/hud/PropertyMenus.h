#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// The sort order of the menus' canvas, which lies over the HUD.
inline constexpr int PropertyMenuOrder = 10;

// Builds the menus for the player's house and vehicle, at the left edge.
void BuildPropertyMenus(Engine::SceneNode& menus);

// Contracts both menus to their buttons, to make room.
void ContractPropertyMenus();

}
