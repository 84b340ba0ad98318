#pragma once

#include "content/vehicles/Chassis.h"

// The templates of the vehicles that players can have.
namespace Content::Vehicles {

// A small, round car with two seats.
void BuildCityCar(Engine::SceneNode& car);
// A slow van with four seats.
void BuildVan(Engine::SceneNode& car);
// A low, open car that drifts like a kart.
void BuildRoadster(Engine::SceneNode& car);
// A high car on wheels with suspension.
void BuildOffRoader(Engine::SceneNode& car);

}
