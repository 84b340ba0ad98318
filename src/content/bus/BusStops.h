#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Adds the two stops of the bus line, each with a waiting bus: one at the square, one at the far end of the
// street of houses. A player who gets on arrives at the other stop.
void BuildBusStops(Engine::SceneNode& line);

}
