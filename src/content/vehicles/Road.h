#pragma once

#include "engine/scene/SceneNode.h"

// The ring road around the square and the street of houses. It crosses a hill in the south.
namespace Content::Vehicles {

struct RoadPoint {
    // A point on the road's middle line.
    Engine::Vector3 Position;
    // The horizontal direction of the road, clockwise as seen from above.
    Engine::Vector3 Ahead;
};

float RoadLength();

// The point at a distance along the road, clockwise as seen from above, from the road's start in the west of
// the square. Distances beyond the road's length wrap around.
RoadPoint RoadAt(float distance);

inline constexpr float RoadWidth = 8.4f;

void BuildRoad(Engine::SceneNode& road);

}
