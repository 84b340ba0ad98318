#pragma once

#include "engine/scene/Scene.h"

namespace Content {

// A small square with houses and trees on a sunny afternoon, where the player's avatar walks. On its open
// side there is something to climb, to slide down, to jump on and to wade through.
void BuildSquare(Engine::Scene& scene);

}
