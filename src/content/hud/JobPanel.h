#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Adds the clock of the shift, which is there while the player does a job. It hangs below the upper row, in
// the middle.
void AddJobPanel(Engine::SceneNode& hud);

}
