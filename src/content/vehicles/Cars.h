#pragma once

#include "content/vehicles/Chassis.h"

// The vehicles that players can have.
namespace Content::Vehicles {

Coachwork ModelCityCar();

void BuildCityCar(Engine::SceneNode& car);

}
