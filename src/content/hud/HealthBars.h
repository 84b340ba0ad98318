#pragma once

#include "player/health/HealthBar.h"

namespace Content {

// A bar at this height over somebody, which turns to the camera. It is hidden until his health is told.
Quenlow::Zimbary::Gameplay::Shooter::HUD::HealthBar& AddHealthBar(Engine::SceneNode& parent, float height);

}
