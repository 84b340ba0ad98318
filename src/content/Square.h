#pragma once

#include "engine/scene/Scene.h"

namespace Content {

// The town with its ground, light and view, but without anything that players use. Gives the square, to which
// more can be added.
Engine::SceneNode& BuildTown(Engine::Scene& scene);

// A small square with houses and trees late on a sunny afternoon, where players walk. On its open side there
// are a pond to wade through and a lookout.
void BuildSquare(Engine::Scene& scene);

// The entities of the places where players begin.
std::vector<std::string> SpawnPoints();

}
