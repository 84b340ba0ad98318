#pragma once

#include "activities/shooter/enemies/Route.h"
#include "engine/scene/Scene.h"

// The sleepless town: the square by night, where people walk in their sleep and are woken with water.
namespace Content::Night {

// The theme that has it.
inline constexpr int Theme = 800'002;

void BuildNight(Engine::Scene& scene);

// The ways on which they walk, clear of all things on the square.
Quenlow::Zimbary::Gameplay::Shooter::Enemy::RouteManager& AddRoutes(Engine::SceneNode& parent);

}
