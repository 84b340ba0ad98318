#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Adds the two stops of the bus line, each with a bus that waits there: one at the square, one at the far end
// of the street of houses. Whoever steps in arrives at the other one.
void BuildBusStops(Engine::SceneNode& line);

}
