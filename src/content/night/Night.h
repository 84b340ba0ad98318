#pragma once

#include "activities/shooter/enemies/Route.h"
#include "engine/scene/Scene.h"

// The sleepless town: the square at night, with sleepwalkers whom players wake with water.
namespace Content::Night {

// The id of the theme's item.
inline constexpr int Theme = 800'002;

void BuildNight(Engine::Scene& scene);

// Adds the routes of the sleepwalkers, which avoid all things on the square.
Quenlow::Zimbary::Gameplay::Shooter::Enemy::RouteManager& AddRoutes(Engine::SceneNode& parent);

}
