#pragma once

#include "engine/scene/Scene.h"

namespace Content {

// Adds a winter evening to the town: snow on everything, snowfall and lit lanterns.
void BuildWinter(Engine::Scene& scene);

}
