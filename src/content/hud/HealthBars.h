#pragma once

#include "player/health/HealthBar.h"

namespace Content {

// Adds a health bar above a character, which faces the camera. It is hidden at first.
Quenlow::Zimbary::Gameplay::Shooter::HUD::HealthBar& AddHealthBar(Engine::SceneNode& parent, float height);

}
