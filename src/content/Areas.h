#pragma once

#include "engine/scene/Scene.h"
#include "player/performance/PerformanceManager.h"

namespace Content {

// Covers the town with trigger areas, one or more for each location, and measures for analytics how long the
// player stays in each.
void AddAreas(Engine::Scene& scene, Quenlow::Zimbary::Gameplay::Performance::PerformanceManager& performance);

}
