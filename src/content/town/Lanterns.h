#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Lights the lamps of the street, adds lit lamps around the square, and puts light behind the windows.
void AddLanterns(Engine::SceneNode& lanterns);

}
