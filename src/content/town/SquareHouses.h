#pragma once

#include "engine/graphics/Material.h"
#include "engine/scene/SceneNode.h"

namespace Content {

// Adds the houses around the square. They have no rooms, but all their sides are modelled.
void AddSquareHouses(Engine::SceneNode& square);

// The place of the house that stands in this direction from the middle of the square, in degrees.
Engine::Vector3 PlaceOfSquareHouse(float degrees);

// Adds light behind most windows of these houses, with this material tinted by vertex colours.
void AddWindowLights(Engine::SceneNode& lights, Engine::Ref<Engine::Material> glow);

}
