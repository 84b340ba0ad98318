#pragma once

#include "engine/scene/Scene.h"

namespace Content {

// A small square with houses and trees on a sunny afternoon, seen by a camera that walks around it.
void BuildSquare(Engine::Scene& scene);

}
