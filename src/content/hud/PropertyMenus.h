#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// The sort order of the menus' canvas. It is that of the screens, whose canvas is older and therefore drawn
// first: so the menus lie over the HUD, but under each popup, also while it opens.
inline constexpr int PropertyMenuOrder = 0;

// Builds the menus for the player's house and vehicle, at the left edge.
void BuildPropertyMenus(Engine::SceneNode& menus);

// Contracts both menus to their buttons, to make room.
void ContractPropertyMenus();

}
