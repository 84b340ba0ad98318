#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Builds the cover that hides the screen while the player is teleported.
void BuildCover(Engine::SceneNode& cover);

// Builds the overlay, hidden at first, that shows the frames per second over all screens.
void BuildFrameCounter(Engine::SceneNode& counter);

}
