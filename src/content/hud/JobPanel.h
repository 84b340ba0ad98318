#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Adds the clock of the player's shift below the wallet. It is shown while the player has a job.
void AddJobPanel(Engine::SceneNode& hud);

}
