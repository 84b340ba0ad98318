#pragma once

#include "engine/scene/Scene.h"

namespace Content {

// A meadow that fills with sleepwalkers, to see what many of them look like and cost.
void BuildSleepwalkersScene(Engine::Scene& scene);

}
