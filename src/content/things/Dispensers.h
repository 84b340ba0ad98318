#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Offers every drink of the catalogue. Its front looks along the object's -z.
void BuildDrinksMachine(Engine::SceneNode& machine);

void BuildAppleCrate(Engine::SceneNode& crate);

}
