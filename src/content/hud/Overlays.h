#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Covers the screen while the player is brought somewhere.
void BuildCover(Engine::SceneNode& cover);

// Can show how many frames there are in a second, over all screens.
void BuildFrameCounter(Engine::SceneNode& counter);

}
