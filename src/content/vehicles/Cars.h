#pragma once

#include "content/vehicles/Chassis.h"

// The vehicles that players can have.
namespace Content::Vehicles {

// Small and round, with two seats.
void BuildCityCar(Engine::SceneNode& car);
// For four, and in no hurry.
void BuildVan(Engine::SceneNode& car);
// Flat and open, and drifts like a kart.
void BuildRoadster(Engine::SceneNode& car);
// High, on wheels with springs.
void BuildOffRoader(Engine::SceneNode& car);

}
