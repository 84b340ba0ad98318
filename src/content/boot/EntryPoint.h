#pragma once

#include "engine/scene/Scene.h"

namespace Content {

// Builds the boot scene with the start-up steps of all services and their authored settings. It stays loaded
// as long as the game runs.
void BuildEntryPoint(Engine::Scene& scene);

}
