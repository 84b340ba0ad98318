#pragma once

#include "content/vehicles/CarBody.h"
#include "engine/scene/SceneNode.h"
#include "things/vehicles/driving/CarController.h"
#include "things/vehicles/driving/SphereVehicleController.h"

// What makes a car of a body: seats, wheels, sounds, a horn, a camera and whatever an entity of the world
// needs.
namespace Content::Vehicles {

using Quenlow::Zimbary::Gameplay::Vehicle::CarController;
using Quenlow::Zimbary::Gameplay::Vehicle::SphereVehicleController;

// Cars are on a layer of their own, so that none takes another one, or itself, for the road.
inline constexpr int VehicleLayer = 12;

struct Plan {
    Engine::ContentKey Body;
    // The obstacle that it is, and what is tapped.
    Engine::Bounds Obstacle;
    Vehicles::Gear Gear;
    // The driver's comes first.
    std::vector<Engine::Vector3> Seats;
    // Where the camera is, and how high the point is that it looks at.
    Engine::Vector3 View{0, 2.7f, -5.6f};
    float ViewedHeight = 1.1f;
    int Horn = 0;
};

// A car that rides on a ball.
SphereVehicleController& BuildCar(Engine::SceneNode& car, const Plan& plan);

// A car on four wheels with springs.
CarController& BuildSprungCar(Engine::SceneNode& car, const Plan& plan);

}
