#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Adds a column of buttons at the right edge for the thing that the player holds: one for each way to use it,
// and one to put it away.
void AddHandButtons(Engine::SceneNode& hud);

}
