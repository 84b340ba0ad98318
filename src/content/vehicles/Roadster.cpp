/*
 * Shapes a low, open two-seater and tunes it for driving. Model blends rounded fields into a body,
 * cuts the cockpit out of it and adds the windscreen, seats and wheels. BuildRoadster passes that
 * function to BuildCar in a Plan, along with the same wheel layout and seat points that the model
 * uses, and then sets the controller that it gets back.
 */
#include "content/items/AudioItems.h"
#include "content/vehicles/Cars.h"

namespace Content::Vehicles {

using namespace Engine;
using namespace Sculpting;

namespace {

constexpr Color Cushion(0.72f, 0.44f, 0.32f);
constexpr WheelLayout Wheels{.WheelRadius = 0.3f, .Track = 0.74f, .FrontAxle = 1.12f, .RearAxle = -1.02f};
constexpr Vector3 DriverSeat(-0.33f, 0.36f, -0.42f);
constexpr Vector3 FriendSeat(0.33f, 0.36f, -0.42f);

Coachwork Model() {
    const Field body = Union(Union(Ellipsoid({0, 0.5f, 0.35f}, {0.78f, 0.3f, 1.55f}),
                                 Ellipsoid({0, 0.54f, -0.75f}, {0.8f, 0.34f, 1.05f}), 0.25f),
        Intersect(RoundedBox({0, 0.48f, 0}, {0.8f, 0.25f, 1.65f}, 0.24f),
            Ellipsoid({0, 0.45f, 0}, {0.98f, 0.6f, 1.85f}), 0.1f),
        0.1f);
    // Humps behind the headrests.
    const Field humps = Mirrored(Ellipsoid({0.33f, 0.76f, -0.98f}, {0.2f, 0.18f, 0.5f}));
    // Reaches up to 1.35, well above the body and the humps, which end at 0.94, so the cut opens
    // the car at the top.
    const Field cockpit = RoundedBox({0, 0.8f, -0.22f}, {0.63f, 0.55f, 0.62f}, 0.2f);
    Coachwork car;
    car.Box = Bounds::Between({-1.1f, 0.1f, -2}, {1.1f, 1.4f, 2.1f});
    // Fields are negative inside, so a field of 1 everywhere contains no point and hollows nothing
    // out. The cockpit is given as the cabin instead. The windows below are left empty in the same
    // way.
    car.HollowOut(Union(body, humps, 0.1f), [](const Vector3&) { return 1.0f; }, Wheels);
    car.Cabin = cockpit;
    car.Windows = [](const Vector3&) { return 1.0f; };
    car.Doors = {{{0.62f, -0.08f}, {0.3f, 0.42f}, 0.12f}};
    car.Gaps = {RoundedBox({0, 0.8f, 1.02f}, {0.46f, 0.35f, 0.52f}, 0.2f)};
    car.Fittings = {
        {Intersect(
             SideProfile({0.4f, 1.75f}, {0.06f, 0.3f}, 0.05f), FrontProfile({0, 0.4f}, {0.42f, 0.2f}, 0.06f)),
            0.015f, BumperColor},
        {SideProfile({0.42f, -1.7f}, {0.05f, 0.4f}, 0.04f), 0.03f, ChromeColor},
        {Mirrored(Ellipsoid({0.5f, 0.56f, 1.5f}, {0.13f, 0.12f, 0.35f})), 0.035f, LampColor},
        {Mirrored(Ellipsoid({0.52f, 0.62f, -1.65f}, {0.09f, 0.09f, 0.3f})), 0.03f, TailLampColor},
    };
    // The glass follows an ellipsoid between the heights 0.72 and 0.98. The ellipsoid would close
    // at 1.1, so the upper cut leaves the top open, and the bounds from z 0.12 on keep just the
    // front. In the middle, the glass leans back from about z 0.66 to 0.44.
    car.Windscreen = MakeWindscreen(Ellipsoid({0, 0.6f, 0}, {0.74f, 0.5f, 0.68f}),
        Intersect(HalfSpace({0, 0.72f, 0}, {0, -1, 0}), HalfSpace({0, 0.98f, 0}, Axis::Up)),
        Bounds::Between({-0.9f, 0.6f, 0.12f}, {0.9f, 1.2f, 0.9f}));
    car.Furniture = MakeSeat(DriverSeat, Cushion);
    car.Furniture.Add(MakeSeat(FriendSeat, Cushion)).Add(MakeSteeringWheel({DriverSeat.x, 0.66f, 0.22f}));
    car.Wheel = MakeWheel({.Radius = Wheels.WheelRadius, .Width = 0.24f, .Spokes = 6});
    return car;
}

}

void BuildRoadster(SceneNode& car) {
    Plan plan;
    plan.Body = {BuildMeshesOf<Model>, ToBody};
    plan.Obstacle = Bounds::Between({-0.8f, 0.4f, -1.45f}, {0.8f, 0.95f, 1.5f});
    plan.Wheels = Wheels;
    plan.Seats = {DriverSeat, FriendSeat};
    plan.Horn = AssetOf(BuildHornItem).Id();
    plan.View = {0, 2.3f, -5.4f};
    plan.ViewedHeight = 0.9f;
    auto& controller = BuildCar(car, plan);
    controller.kartLike = true;
    controller.driftMultiplier = 1.8f;
    controller.MaxSpeed = 24;
    controller.accelaration = 26;
    controller.turn = 0.65f;
    controller.gravity = 3.5f;
    controller.downforce = 25;
    // Falls from 1 at 0 to 0.25 at 0.1, lower than the van's 0.4.
    controller.frictionCurve = Curve::Linear(0, 1, 0.1f, 0.25f);
    // Starts at 0.3, is highest with 1 at 0.3, and falls to 0.5 at 1.
    controller.turnCurve = {{0, 0.3f, 0, 3}, {0.3f, 1, 0, 0}, {1, 0.5f, 0, 0}};
    controller.BodyTilt = 3;
    controller.minPitch = 0.8f;
    controller.MaxPitch = 2.3f;
}

}
