#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Adds a column at the right edge for what the player holds: what can be done with it, and to be rid of it.
void AddHandButtons(Engine::SceneNode& hud);

}
