#pragma once

#include "engine/scene/Scene.h"

namespace Content {

// The boot scene: the steps that start the game's services, with all that they are authored with. It stays as
// long as the game runs.
void BuildEntryPoint(Engine::Scene& scene);

}
