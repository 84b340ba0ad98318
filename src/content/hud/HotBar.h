#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// At the lower edge: the player's favourite gestures and things to hold, and the ways to all the others.
Engine::SceneNode& AddHotBar(Engine::SceneNode& hud);

}
