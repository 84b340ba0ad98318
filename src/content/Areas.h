#pragma once

#include "engine/scene/Scene.h"
#include "player/performance/PerformanceManager.h"

namespace Content {

// Divides the town into areas, and measures how long the player is where.
void AddAreas(
    Engine::Scene& scene, Quenlow::Zimbary::Gameplay::Performance::PerformanceManager& performance);

}
