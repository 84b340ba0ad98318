/*
 * Shapes a four-wheeled car and sets it up for driving. Model joins and cuts solid fields into a
 * Coachwork, and BuildOffRoader puts that function into a Plan with the wheels, seats, horn and
 * view, then hands the plan to BuildSprungCar. The wheel layout and the seat points are constants
 * shared by both, so that the modelled parts and the driven car agree. The controller that comes
 * back is tuned last and given to a Pedals component.
 */
#include "content/items/AudioItems.h"
#include "content/vehicles/Cars.h"
#include "content/vehicles/Pedals.h"

namespace Content::Vehicles {

using namespace Engine;
using namespace Sculpting;

namespace {

constexpr Color Cushion(0.42f, 0.4f, 0.36f);
constexpr WheelLayout Wheels{.WheelRadius = 0.4f, .Track = 0.78f, .FrontAxle = 1.15f, .RearAxle = -1.1f};
constexpr Vector3 DriverSeat(-0.36f, 0.78f, -0.1f);
constexpr Vector3 FriendSeat(0.36f, 0.78f, -0.1f);

Coachwork Model() {
    const Field lower = Union(RoundedBox({0, 0.86f, 0}, {0.78f, 0.32f, 1.6f}, 0.14f),
        RoundedBox({0, 0.98f, -0.35f}, {0.8f, 0.28f, 1.25f}, 0.14f), 0.08f);
    // The tilted plane leans the front of the cabin back: it stands at z 0.62 at a height of 1.25,
    // and near z 0.41 at the roof's 1.88.
    const Field cabin = Intersect(RoundedBox({0, 1.36f, -0.42f}, {0.74f, 0.52f, 1.12f}, 0.17f),
        HalfSpace({0, 1.25f, 0.62f}, {0, 0.32f, 0.95f}), 0.1f);
    Coachwork car;
    car.Box = Bounds::Between({-1.15f, 0.3f, -2}, {1.15f, 2.05f, 1.95f});
    car.HollowOut(
        Union(lower, cabin, 0.05f), RoundedBox({0, 1.3f, -0.4f}, {0.9f, 0.7f, 1.05f}, 0.1f), Wheels);
    // The plane has the same tilt as the one that cuts the cabin, so the window's front edge runs
    // parallel to the windscreen. The thin profile taken out leaves a post 0.09 wide around z
    // -0.52.
    const Field side = Subtract(Intersect(SideProfile({1.5f, -0.42f}, {0.22f, 0.98f}, 0.09f),
                                    HalfSpace({0, 1.4f, 0.42f}, {0, 0.32f, 0.95f}), 0.05f),
        SideProfile({1.5f, -0.52f}, {0.5f, 0.045f}, 0));
    const Field end = FrontProfile({0, 1.5f}, {0.6f, 0.22f}, 0.09f);
    // Fields are negative inside. The side profile runs through the whole width of the car, so the
    // second term keeps it to points more than 0.55 from the middle.
    car.Windows = [=](const Vector3& point) {
        return point.z > 0.42f || point.z < -1.42f ? end(point)
                                                   : std::max(side(point), 0.55f - std::abs(point.x));
    };
    car.Accent = HalfSpace({0, 1.78f, 0}, {0, -1, 0});
    car.AccentColor = Color(0.95f, 0.92f, 0.84f);
    car.Doors = {{{1.05f, 0.02f}, {0.4f, 0.46f}, 0.09f}};
    car.Fittings = {
        {SideProfile({0.66f, 1.6f}, {0.08f, 0.35f}, 0.04f), 0.07f, BumperColor},
        {SideProfile({0.66f, -1.6f}, {0.08f, 0.35f}, 0.04f), 0.06f, BumperColor},
        {Mirrored(Ellipsoid({0.54f, 0.96f, 1.6f}, {0.12f, 0.12f, 0.3f})), 0.04f, LampColor},
        {RoundedBox({0, 0.95f, 1.6f}, {0.3f, 0.1f, 0.3f}, 0.04f), 0.012f, BumperColor},
        {Mirrored(RoundedBox({0.64f, 0.98f, -1.6f}, {0.06f, 0.13f, 0.3f}, 0.04f)), 0.03f, TailLampColor},
    };
    car.Furniture = MakeSeat(DriverSeat, Cushion);
    car.Furniture.Add(MakeSeat(FriendSeat, Cushion)).Add(MakeSteeringWheel({DriverSeat.x, 1.08f, 0.54f}));
    // Must be set before the spare wheel below, which is made from it at 0.85 of its size: a
    // radius of 0.34 instead of 0.4.
    car.Wheel = MakeWheel({.Radius = Wheels.WheelRadius, .Width = 0.27f, .Rim = 0.55f, .HasKnobs = true});
    // The spare wheel at the back.
    car.Furniture.Add(
        Moved(car.Wheel, PlacementMatrix({0, 1.12f, -1.72f}, FromEuler(0, 90, 0), Vector3(0.85f))));
    return car;
}

}

void BuildOffRoader(SceneNode& car) {
    Plan plan;
    plan.Body = {BuildMeshesOf<Model>, ToBody};
    plan.Obstacle = Bounds::Between({-0.8f, 0.6f, -1.6f}, {0.8f, 1.8f, 1.6f});
    plan.Wheels = Wheels;
    plan.Seats = {DriverSeat, FriendSeat};
    plan.Horn = AssetOf(BuildHornItem).Id();
    plan.View = {0, 3.1f, -6.4f};
    plan.ViewedHeight = 1.4f;
    auto& controller = BuildSprungCar(car, plan);
    controller.accelerationMultiplier = 10;
    // At this speed, the car still takes the bends of the round road.
    controller.maxSpeed = 55;
    // Far below the body's lower edge at 0.54, so that the car is harder to tip over.
    controller.bodyMassCenter = {0, 0.1f, 0};
    for (const auto& wheel : {controller.frontLeftCollider, controller.frontRightCollider,
             controller.rearLeftCollider, controller.rearRightCollider})
        wheel->_sidewaysFriction.Stiffness = 3;
    // Pedals acts only while the controller's state is LocalControlled, and leaves the car alone
    // otherwise.
    car.Add<Pedals>()._car = controller;
}

}
