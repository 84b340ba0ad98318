#pragma once

#include "engine/scene/SceneNode.h"

namespace Content::Parcels {

// Builds a lighthouse with its keeper's house. Its door faces -z.
void BuildLighthouse(Engine::SceneNode& lighthouse);

}
