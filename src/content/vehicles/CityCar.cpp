/*
 * Models a small two-seater from distance fields and sets it up as a drivable car. Model shapes
 * the body, hollows it out and adds windows, doors, fittings and furniture; BuildCityCar passes it
 * to BuildCar in a plan and then tunes the controller that comes back. Wheel layout and seat
 * positions are shared constants, so that the model and the plan agree.
 */
#include "content/items/AudioItems.h"
#include "content/vehicles/Cars.h"

namespace Content::Vehicles {

using namespace Engine;
using namespace Sculpting;

namespace {

constexpr Color Cushion(0.8f, 0.62f, 0.44f);
constexpr WheelLayout Wheels{.WheelRadius = 0.3f, .Track = 0.68f, .FrontAxle = 0.98f, .RearAxle = -0.98f};
constexpr Vector3 DriverSeat(-0.33f, 0.39f, -0.25f);
constexpr Vector3 FriendSeat(0.33f, 0.39f, -0.25f);

Coachwork Model() {
    const Field lower = Union(RoundedBox({0, 0.6f, 0}, {0.8f, 0.36f, 1.5f}, 0.32f),
        Ellipsoid({0, 0.66f, 0.2f}, {0.8f, 0.4f, 1.4f}), 0.1f);
    const Field cabin = Intersect(RoundedBox({0, 1.05f, -0.22f}, {0.7f, 0.5f, 1.05f}, 0.34f),
        HalfSpace({0, 1, 0.86f}, {0, 0.62f, 0.8f}), 0.2f);
    Coachwork car;
    car.Box = Bounds::Between({-1, 0.1f, -1.75f}, {1, 1.7f, 1.75f});
    // The cabin box may rise above the roof, to 1.72 against 1.55, because HollowOut limits it to
    // the shape shrunk by the wall's thickness.
    car.HollowOut(Union(lower, cabin, 0.12f), RoundedBox({0, 1, -0.2f}, {0.8f, 0.72f, 0.95f}, 0.15f), Wheels);

    // Two windows on each side, with a post between them, a windscreen and a rear window.
    const Field side = Subtract(Intersect(SideProfile({1.18f, -0.18f}, {0.2f, 0.84f}, 0.12f),
                                    HalfSpace({0, 1.1f, 0.52f}, {0, 0.6f, 0.8f}), 0.1f),
        SideProfile({1.2f, -0.42f}, {0.5f, 0.07f}, 0));
    const Field front = FrontProfile({0, 1.19f}, {0.56f, 0.21f}, 0.12f);
    // The rear window is as high as possible, so that players see the passengers' heads from behind and
    // above.
    const Field rear = FrontProfile({0, 1.23f}, {0.56f, 0.25f}, 0.14f);
    car.Windows = [=](const Vector3& point) {
        if (point.z > 0.48f)
            return front(point);
        // Side profiles run through the whole car, so this keeps only what is more than 0.45 from
        // the middle.
        return point.z < -1.05f ? rear(point) : std::max(side(point), 0.45f - std::abs(point.x));
    };
    // The outline spans z from -0.41 to 0.53. Its rear edge runs through the window post, which
    // lies between -0.49 and -0.35, so it splits no side pane.
    car.Doors = {{{0.78f, 0.06f}, {0.43f, 0.47f}, 0.14f}};
    // Regions may reach into the body or beyond it, since BuildMeshes keeps only a thin layer of
    // them on its surface.
    car.Fittings = {
        {SideProfile({0.42f, 1.5f}, {0.085f, 0.42f}, 0.06f), 0.035f, BumperColor},
        {SideProfile({0.42f, -1.5f}, {0.085f, 0.42f}, 0.06f), 0.035f, BumperColor},
        {Mirrored(Ellipsoid({0.5f, 0.74f, 1.4f}, {0.13f, 0.13f, 0.4f})), 0.03f, LampColor},
        {Mirrored(RoundedBox({0.56f, 0.74f, -1.5f}, {0.08f, 0.12f, 0.4f}, 0.05f)), 0.025f, TailLampColor},
    };
    car.Furniture = MakeSeat(DriverSeat, Cushion, Headrest::Without);
    car.Furniture.Add(MakeSeat(FriendSeat, Cushion, Headrest::Without))
        .Add(MakeSteeringWheel({DriverSeat.x, 0.7f, 0.42f}));
    car.Wheel = MakeWheel({.Radius = Wheels.WheelRadius});
    return car;
}

}

void BuildCityCar(SceneNode& car) {
    Plan plan;
    plan.Body = {BuildMeshesOf<Model>, ToBody};
    plan.Obstacle = Bounds::Between({-0.78f, 0.42f, -1.4f}, {0.78f, 1.45f, 1.4f});
    plan.Wheels = Wheels;
    plan.Seats = {DriverSeat, FriendSeat};
    plan.Horn = AssetOf(BuildSmallHornItem).Id();
    auto& controller = BuildCar(car, plan);
    controller.MaxSpeed = 20;
    controller.accelaration = 24;
    controller.turn = 0.65f;
    controller.gravity = 3.5f;
    controller.downforce = 14;
    controller.frictionCurve = Curve::Linear(0, 1, 0.08f, 0.35f);
    controller.turnCurve = {{0, 0.3f, 0, 3}, {0.3f, 1, 0, 0}, {1, 0.55f, 0, 0}};
    controller.BodyTilt = 5;
    controller.minPitch = 0.7f;
    controller.MaxPitch = 1.9f;
}

}
