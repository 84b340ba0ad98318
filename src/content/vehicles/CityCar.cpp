#include "content/items/AudioItems.h"
#include "content/vehicles/Cars.h"

namespace Content::Vehicles {

using namespace Engine;
using namespace Sculpting;

namespace {

constexpr Color Cushion(0.8f, 0.62f, 0.44f);

constexpr float WheelRadius = 0.3f;
constexpr float Axle = 0.98f;
constexpr float Track = 0.68f;
constexpr Vector3 DriverSeat(-0.33f, 0.47f, -0.25f);
constexpr Vector3 FriendSeat(0.33f, 0.47f, -0.25f);

constexpr Color Lamp(1, 0.95f, 0.8f);
constexpr Color TailLamp(0.82f, 0.16f, 0.13f);
constexpr Color Bumper(0.3f, 0.3f, 0.33f);

}

// Small and round, with two seats.
Coachwork ModelCityCar() {
    const Field lower = Join(
        Block({0, 0.6f, 0}, {0.8f, 0.36f, 1.5f}, 0.32f), Egg({0, 0.66f, 0.2f}, {0.8f, 0.4f, 1.4f}), 0.1f);
    const Field cabin = Meet(Block({0, 1.05f, -0.22f}, {0.7f, 0.5f, 1.05f}, 0.34f),
        Join(Behind({0, 1.0f, 0.86f}, {0, 0.62f, 0.8f}), Behind({0, 1.0f, 0.86f}, {0, 0.62f, 0.8f})), 0.2f);
    Field arches = [](const Vector3&) { return 1.0f; };
    Field flares = arches;
    for (const float z : {Axle, -Axle}) {
        for (const float x : {Track, -Track}) {
            arches = Join(arches, Disc({x * 1.1f, 0.32f, z}, 0.385f, 0.24f, 0.05f));
            flares = Join(flares, Disc({x, 0.34f, z}, 0.47f, 0.15f, 0.1f));
        }
    }
    Coachwork car;
    car.Box = Bounds::Between({-1, 0.1f, -1.75f}, {1, 1.7f, 1.75f});
    flares = Meet(flares, Behind({0, 0.24f, 0}, {0, -1, 0}), 0.04f);
    const Field whole = Join(Join(lower, cabin, 0.12f), flares, 0.1f);
    car.Outside = Without(whole, arches, 0.03f);
    car.Room = Without(Meet(Grown(Join(lower, cabin, 0.12f), -0.09f),
                           Block({0, 1, -0.2f}, {0.8f, 0.72f, 0.95f}, 0.15f), 0.05f),
        Grown(arches, 0.06f), 0.03f);
    const Field side = Without(Meet(FromSide({1.18f, -0.18f}, {0.2f, 0.84f}, 0.12f),
                                   Behind({0, 1.1f, 0.52f}, {0, 0.6f, 0.8f}), 0.1f),
        FromSide({1.2f, -0.42f}, {0.5f, 0.035f}, 0));
    const Field ahead = Meet(FromAhead({0, 1.19f}, {0.56f, 0.21f}, 0.12f),
        [](const Vector3& point) { return std::abs(point.z + 0.15f) - 5.0f; });
    car.Windows = [=](const Vector3& point) {
        const bool isEnd = point.z > 0.48f || point.z < -1.05f;
        return isEnd ? ahead(point) : std::max(side(point), 0.45f - std::abs(point.x));
    };
    car.Dark = Grown(arches, 0.02f);
    car.Gaps = {[door = FromSide({0.78f, 0.06f}, {0.43f, 0.47f}, 0.14f)](
                    const Vector3& point) { return std::abs(point.x) < 0.5f ? 1.0f : door(point); }};
    car.Fittings = {
        {FromSide({0.42f, 1.5f}, {0.085f, 0.42f}, 0.06f), 0.035f, Bumper},
        {FromSide({0.42f, -1.5f}, {0.085f, 0.42f}, 0.06f), 0.035f, Bumper},
        {Mirrored(Egg({0.5f, 0.74f, 1.4f}, {0.13f, 0.13f, 0.4f})), 0.03f, Lamp},
        {Mirrored(Block({0.56f, 0.74f, -1.5f}, {0.08f, 0.12f, 0.4f}, 0.05f)), 0.025f, TailLamp},
    };
    car.Furniture = MakeSeat(DriverSeat, Cushion);
    car.Furniture.Add(MakeSeat(FriendSeat, Cushion)).Add(MakeSteeringWheel({DriverSeat.x, 0.78f, 0.42f}));
    car.Wheel = MakeWheel({.Radius = WheelRadius});
    return car;
}

void BuildCityCar(SceneNode& car) {
    Plan plan;
    plan.Body = {BuildForms<ModelCityCar>, ToBody};
    plan.Obstacle = Bounds::Between({-0.78f, 0.42f, -1.4f}, {0.78f, 1.45f, 1.4f});
    plan.WheelRadius = WheelRadius;
    plan.Track = Track;
    plan.FrontAxle = Axle;
    plan.RearAxle = -Axle;
    plan.Seats = {DriverSeat, FriendSeat};
    plan.Horn = AssetOf(BuildSmallHornItem).Id();
    auto& controller = BuildCar(car, plan);
    controller.MaxSpeed = 20;
    controller.accelaration = 24;
    controller.turn = 0.65f;
    controller.gravity = 3.5f;
    controller.downforce = 25;
    controller.frictionCurve = Curve::Linear(0, 1, 0.12f, 0.45f);
    controller.turnCurve = {{0, 0.3f, 0, 3}, {0.3f, 1, 0, 0}, {1, 0.55f, 0, 0}};
    controller.BodyTilt = 5;
    controller.minPitch = 0.7f;
    controller.MaxPitch = 1.9f;
}

}
