#pragma once

#include "engine/scene/Scene.h"

namespace Content {

// Builds the only scene of a second game: it says that the first one is running, and can be closed.
void BuildAlreadyRunning(Engine::Scene& scene);

}
