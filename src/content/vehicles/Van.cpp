/*
 * Shapes a boxy van with four seats and two colours, and tunes it for driving. Model rounds and
 * hollows a box, then chooses windows and paint by where a point lies on it. BuildVan passes that
 * function to BuildCar in a Plan, with the wheel layout and seats that the model uses too, and
 * then sets the controller that it gets back.
 */
#include "content/items/AudioItems.h"
#include "content/vehicles/Cars.h"

namespace Content::Vehicles {

using namespace Engine;
using namespace Sculpting;

namespace {

constexpr Color Cushion(0.56f, 0.68f, 0.66f);
constexpr Color Cream(0.96f, 0.92f, 0.82f);
constexpr WheelLayout Wheels{.WheelRadius = 0.32f, .Track = 0.74f, .FrontAxle = 1.22f, .RearAxle = -1.22f};
// The first seat is the driver's: the steering wheel takes its x from it. Keep it first when seats
// are added.
constexpr std::array Seats = {Vector3(-0.38f, 0.62f, 0.55f), Vector3(0.38f, 0.62f, 0.55f),
    Vector3(-0.38f, 0.62f, -0.6f), Vector3(0.38f, 0.62f, -0.6f)};
// Height of the line between the car's colour and the cream upper part.
constexpr float Belt = 1.02f;

Coachwork Model() {
    const Field box = Intersect(RoundedBox({0, 1.03f, 0}, {0.87f, 0.78f, 1.95f}, 0.36f),
        HalfSpace({0, 1.1f, 1.9f}, {0, 0.3f, 0.95f}), 0.25f);
    Coachwork car;
    car.Box = Bounds::Between({-1.1f, 0.1f, -2.15f}, {1.1f, 2, 2.15f});
    car.HollowOut(box, RoundedBox({0, 1.12f, 0}, {1, 0.72f, 1.75f}, 0.15f), Wheels);
    // The profile reaches from z -1.6 to 1.4. The two thin profiles taken out leave posts 0.1 wide
    // at z 0.28 and -0.78, which makes three windows on each side.
    const Field side = Subtract(Subtract(SideProfile({1.34f, -0.1f}, {0.21f, 1.5f}, 0.14f),
                                    SideProfile({1.3f, 0.28f}, {0.5f, 0.05f}, 0)),
        SideProfile({1.3f, -0.78f}, {0.5f, 0.05f}, 0));
    // The narrow profile leaves a post 0.04 wide that divides the windscreen. The rear window has
    // none.
    const Field end =
        Subtract(FrontProfile({0, 1.36f}, {0.66f, 0.23f}, 0.14f), FrontProfile({0, 1.3f}, {0.02f, 0.5f}, 0));
    const Field back = FrontProfile({0, 1.36f}, {0.6f, 0.2f}, 0.14f);
    // The limits lie 0.02 beyond the ends of the side windows, so front and rear glass do not cut
    // into them. Between them, only points more than 0.6 from the middle count, which keeps the
    // side profile out of the van's inside.
    car.Windows = [=](const Vector3& point) {
        if (point.z > 1.42f)
            return end(point);
        return point.z < -1.62f ? back(point) : std::max(side(point), 0.6f - std::abs(point.x));
    };
    // The cream part begins at the belt line, and reaches further down between the headlamps.
    car.Accent = [](const Vector3& point) {
        // The dip is deepest in the middle of the nose and fades towards the sides. It is at most
        // 0.42, so the cream part never begins below 1.02 - 0.42 = 0.6. The result is negative
        // above the line, which is the inside of the accent.
        const float dip = point.z > 1.2f ? 0.42f * SmoothStep(0.8f, 0, std::abs(point.x)) : 0;
        return Belt - dip - point.y;
    };
    car.AccentColor = Cream;
    car.Doors = {{{0.98f, 0.74f}, {0.58f, 0.42f}, 0.14f}, {{0.98f, -0.25f}, {0.58f, 0.5f}, 0.14f}};
    car.Fittings = {
        {SideProfile({0.44f, 2}, {0.09f, 0.5f}, 0.06f), 0.05f, ChromeColor},
        {SideProfile({0.44f, -2}, {0.09f, 0.5f}, 0.06f), 0.05f, ChromeColor},
        {Mirrored(Ellipsoid({0.57f, 0.8f, 1.9f}, {0.14f, 0.14f, 0.5f})), 0.04f, LampColor},
        {Ellipsoid({0, 0.86f, 1.9f}, {0.13f, 0.13f, 0.5f}), 0.03f, ChromeColor},
        {Mirrored(RoundedBox({0.66f, 0.78f, -2}, {0.06f, 0.14f, 0.4f}, 0.05f)), 0.03f, TailLampColor},
    };
    for (const Vector3& seat : Seats)
        car.Furniture.Add(MakeSeat(seat, Cushion));
    car.Furniture.Add(MakeSteeringWheel({Seats[0].x, 0.93f, 1.2f}));
    car.Wheel = MakeWheel({.Radius = Wheels.WheelRadius, .Spokes = 8, .Rim = 0.6f});
    return car;
}

}

void BuildVan(SceneNode& car) {
    Plan plan;
    plan.Body = {BuildMeshesOf<Model>, ToBody};
    plan.Obstacle = Bounds::Between({-0.85f, 0.45f, -1.85f}, {0.85f, 1.75f, 1.85f});
    plan.Wheels = Wheels;
    // The seats are a fixed array here, so they are copied one by one into the plan's list, in the
    // same order.
    plan.Seats.assign(Seats.begin(), Seats.end());
    plan.Horn = AssetOf(BuildHornItem).Id();
    plan.View = {0, 3.2f, -6.8f};
    plan.ViewedHeight = 1.4f;
    auto& controller = BuildCar(car, plan);
    controller.MaxSpeed = 18;
    controller.accelaration = 17;
    controller.turn = 0.85f;
    controller.gravity = 3.5f;
    controller.downforce = 14;
    controller.frictionCurve = Curve::Linear(0, 1, 0.08f, 0.4f);
    controller.turnCurve = {{0, 0.3f, 0, 3}, {0.3f, 1, 0, 0}, {1, 0.55f, 0, 0}};
    // Leans more than the roadster, which has 3, and its speed, acceleration and downforce above
    // are lower.
    controller.BodyTilt = 8;
    controller.minPitch = 0.55f;
    controller.MaxPitch = 1.5f;
}

}
