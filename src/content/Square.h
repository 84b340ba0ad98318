#pragma once

#include "engine/scene/Scene.h"

namespace Content {

// Builds the town's ground, houses, light and camera, but nothing that players use. Returns the square's
// node, to which more can be added.
Engine::SceneNode& BuildTown(Engine::Scene& scene);

// The game's main scene: a small square with houses and trees late on a sunny afternoon, the street of
// houses, the road around them, and everything that players use there.
void BuildSquare(Engine::Scene& scene);

// The entity ids of the spawn points where players enter the world.
std::vector<std::string> SpawnPoints();

}
