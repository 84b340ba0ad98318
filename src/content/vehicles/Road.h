#pragma once

#include "engine/scene/SceneNode.h"

// The round road: it goes around the square and the street of houses, over a hill in the south.
namespace Content::Vehicles {

struct RoadPoint {
    // On the road's middle line.
    Engine::Vector3 Position;
    // Along the road, without its slope.
    Engine::Vector3 Ahead;
};

float RoadLength();

// Clockwise as seen from above, so many units from where it begins, in the west of the square; goes round as
// often as one likes.
RoadPoint RoadAt(float distance);

inline constexpr float RoadWidth = 8.4f;

void BuildRoad(Engine::SceneNode& road);

}
