#pragma once

#include "content/vehicles/CarBody.h"
#include "engine/scene/SceneNode.h"
#include "things/vehicles/driving/CarController.h"
#include "things/vehicles/driving/SphereVehicleController.h"

// Builds drivable cars: adds seats, wheels, sounds, a horn, a camera and the components of an entity to a
// modelled body.
namespace Content::Vehicles {

using Quenlow::Zimbary::Gameplay::Vehicle::CarController;
using Quenlow::Zimbary::Gameplay::Vehicle::SphereVehicleController;

// The layer of cars. Their wheels ignore it, so that no car drives on itself or on another one.
inline constexpr int VehicleLayer = 12;

// The parameters of a car.
struct Plan {
    Engine::ContentKey Body;
    // The bounds of the car's collider, which taps hit, too.
    Engine::Bounds Obstacle;
    WheelLayout Wheels;
    // Positions of the seats; the driver's comes first.
    std::vector<Engine::Vector3> Seats;
    // Position of the driver's camera relative to the car, and the height of the point that it looks at.
    Engine::Vector3 View{0, 2.7f, -5.6f};
    float ViewedHeight = 1.1f;
    // The id of the horn's audio item.
    int Horn = 0;
};

// Builds a car that is simulated as a rolling ball.
SphereVehicleController& BuildCar(Engine::SceneNode& car, const Plan& plan);

// Builds a car on four wheels with suspension.
CarController& BuildSprungCar(Engine::SceneNode& car, const Plan& plan);

}
