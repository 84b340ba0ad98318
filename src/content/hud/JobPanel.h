#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Adds the clock of the shift to the column of clocks. It is there while the player does a job.
void AddJobPanel(Engine::SceneNode& clocks);

}
