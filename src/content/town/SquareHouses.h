#pragma once

#include "engine/graphics/Material.h"
#include "engine/scene/SceneNode.h"

namespace Content {

// The houses around the square. Nobody gets in, and they are seen from all sides.
void AddSquareHouses(Engine::SceneNode& square);

// Light behind most of their windows, in this material and in colours of its own.
void AddWindowLights(Engine::SceneNode& lights, Engine::Ref<Engine::Material> glow);

}
