#pragma once

#include "engine/scene/SceneNode.h"

namespace Content::Parcels {

// A lighthouse with its keeper's house. Its door is on the side of -z.
void BuildLighthouse(Engine::SceneNode& lighthouse);

}
