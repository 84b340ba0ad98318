#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Adds the hot bar at the lower edge: the player's favourite gestures and things to hold, and buttons for the
// screens with all of them.
Engine::SceneNode& AddHotBar(Engine::SceneNode& hud);

}
