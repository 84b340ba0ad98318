#pragma once

#include "engine/scene/Scene.h"

namespace Content {

// A preview scene that fills a meadow with sleepwalkers, to test their look and their performance in large
// numbers.
void BuildSleepwalkersScene(Engine::Scene& scene);

}
