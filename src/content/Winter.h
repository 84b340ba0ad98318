#pragma once

#include "engine/scene/Scene.h"

namespace Content {

// Dresses the town as on a winter evening: with snow and lanterns.
void BuildWinter(Engine::Scene& scene);

}
