#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Adds the clock of the player's shift. It is shown while the player has a job.
void AddJobPanel(Engine::SceneNode& hud);

}
