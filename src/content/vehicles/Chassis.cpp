#include "content/vehicles/Chassis.h"

#include "content/Avatar.h"
#include "content/avatar/Posing.h"
#include "content/building/Shapes.h"
#include "content/building/Site.h"
#include "content/Players.h"
#include "content/sounds/Sounds.h"
#include "content/things/Growth.h"
#include "content/toolkit/Commands.h"
#include "content/vehicles/CarDoors.h"
#include "engine/core/Runtime.h"
#include "physics/BoxCollider.h"
#include "physics/Physics.h"
#include "physics/SphereCollider.h"
#include "player/movement/RemoteInterpolator.h"
#include "things/items/AudioSourceController.h"
#include "things/property/Colorable.h"
#include "things/slots/CameraSlot.h"
#include "things/vehicles/driving/SkidMarks.h"
#include "things/vehicles/SnowTire.h"
#include "things/vehicles/Vehicle.h"
#include "world/animation/PlayerAnimationData.h"

namespace Content::Vehicles {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Content::Avatar::Bone;
using Content::Avatar::Pose;
using Content::Avatar::Side;
using Entities::Behaviours::EntityBehaviour;
using Quenlow::AnimatorExtras::PlayerClips;
using Quenlow::Zimbary::Gameplay::Vehicle::SnowTire;
using SlotSystem::SlotController;
using Vehicle = Quenlow::Zimbary::Gameplay::Vehicle::Vehicle;

namespace {

constexpr float SkidWidth = 0.16f;

// --- Seats and their poses ---

// Sitting low, with the legs stretched ahead.
Pose Seated(float time) {
    const float breath = std::sin(time * 4 * std::numbers::pi_v<float>);
    Pose pose;
    pose.Move(Bone::Hips, {0, -0.87f, 0});
    pose.Turn(Bone::Hips, -12).Turn(Bone::Spine, 2 - 0.5f * breath).Turn(Bone::Chest, 4 - breath);
    pose.Turn(Bone::Head, 5 + 0.6f * breath, 3 * std::sin(time * 2 * std::numbers::pi_v<float>));
    for (const Side side : {Side::Left, Side::Right})
        pose.Leg(side, 82, 6, 22);
    return pose;
}

Pose Driving(float time) {
    Pose pose = Seated(time);
    for (const Side side : {Side::Left, Side::Right})
        pose.Arm(side, 56, 6, 38, 22).Hand(side, 0, 80);
    return pose;
}

Pose Riding(float time) {
    Pose pose = Seated(time);
    for (const Side side : {Side::Left, Side::Right})
        pose.Arm(side, 26, 7, 46, 30).Hand(side, 4, 16);
    return pose;
}

template <Pose (*PoseAt)(float)>
void BuildSitting(Animation::PlayerSlotAnimationData& sitting) {
    const auto clip = Make<AnimationClip>();
    Content::Avatar::Animate(*clip, 5, true, 10, PoseAt);
    sitting._overrides._variant = Quenlow::AnimatorExtras::DefaultVariants::SimpleLoop;
    sitting._overrides.Add(PlayerClips::INTERACTABLE_SIMPLE_LOOP, *clip);
}

// Adds a seat without a collider: taps hit the car, which offers its seats itself.
template <class Slot>
Slot& AddSeat(SceneNode& car, SceneNode& body, const Plan& plan, std::string id, const Vector3& place) {
    const auto addExit = [&](const Vector3& exit) {
        SceneNode& node = car.AddChild("Exit");
        node.Transform().SetLocalPosition(exit);
        return Handle(node.Transform());
    };
    const float side = std::copysign(1.5f, place.x);
    SceneNode& node = body.AddChild("Seat");
    node.Transform().SetLocalPosition(place);
    // The player who sits there has a collider. It belongs to this kinematic body, so that it does not become
    // a part of the car's.
    auto& carrier = node.Add<Rigidbody>();
    carrier.SetKinematic(true);
    carrier.SetCollides(false);
    auto& entity = node.Add<EntityBehaviour>();
    entity._id = std::move(id);
    entity._manualRegister = true;
    auto& seat = node.Add<Slot>();
    seat._entity = entity;
    seat._safeRespawn = addExit({side, 0.2f, place.z});
    // The other side, and the roof.
    seat._otherRespawns = {addExit({-side, 0.2f, place.z}), addExit({0, plan.Obstacle.Max().y, 0})};
    return seat;
}

// Adds the driver's camera, which follows behind the car and looks over it.
VirtualCamera& AddView(SceneNode& car, const Plan& plan) {
    SceneNode& target = car.AddChild("Ahead");
    target.Transform().SetLocalPosition({0, plan.ViewedHeight, 1.5f});
    SceneNode& node = car.AddChild("View");
    node.SetActive(false);
    auto& view = node.Add<VirtualCamera>();
    view._follow = car.Transform();
    view._followOffset = plan.View;
    view._followLag = 0.14f;
    view._lookAt = target.Transform();
    view._lookLag = 0.06f;
    // The camera stays behind the car, and looks through trees and houses that are in between.
    auto& walls = AddWallAvoidance(node);
    const Vector3 ahead = target.Transform().LocalPosition();
    walls._nearest = 0.8f * Distance(plan.View, ahead);
    walls._leftOut._ignored = ahead.z - plan.Obstacle.Min().z;
    return view;
}

void AddSeats(SceneNode& car, SceneNode& body, const Plan& plan, Vehicle& vehicle) {
    auto& doors = body.Add<CarDoors>();
    doors._body = car.Get<CarBodyView>();
    auto& driver = AddSeat<SlotSystem::CameraSlot>(car, body, plan, "driver", plan.Seats.front());
    driver._animationData = AssetOf(BuildSitting<Driving>);
    driver._camera = AddView(car, plan);
    vehicle._driverSlotController = driver;
    doors._seats.emplace_back(driver);
    vehicle._ownableEntities.emplace_back(driver.Node());
    for (std::size_t i = 1; i < plan.Seats.size(); ++i) {
        auto& seat = AddSeat<SlotController>(car, body, plan, fmt::format("passenger-{}", i), plan.Seats[i]);
        seat._animationData = AssetOf(BuildSitting<Riding>);
        vehicle._sitSlotControllers.emplace_back(seat);
        doors._seats.emplace_back(seat);
        vehicle._ownableEntities.emplace_back(seat.Node());
    }
}

// --- Sounds ---

House::Buzzer& AddHorn(SceneNode& car, const Plan& plan) {
    SceneNode& node = car.AddChild("Horn");
    node.Transform().SetLocalPosition({0, 0.6f, plan.Wheels.FrontAxle});
    auto& entity = node.Add<EntityBehaviour>();
    entity._id = "horn";
    entity._manualRegister = true;
    node.Add<Entities::Behaviours::AudioSourceController>()._isSfx = true;
    auto& horn = node.Add<House::Buzzer>();
    horn._entity = entity;
    horn._audioId = plan.Horn;
    return horn;
}

Audio::CarSoundEffectsController& AddSound(SceneNode& car, std::string name, SimpleAudioEventData& sound) {
    auto& effect = car.AddChild(std::move(name)).Add<Audio::CarSoundEffectsController>();
    effect._audioData = Ref(&sound);
    return effect;
}

// --- Looks ---

MeshRenderer& AddSurface(SceneNode& parent, std::string name, Ref<Material> material) {
    auto& renderer = parent.AddChild(std::move(name)).Add<MeshRenderer>();
    renderer.SetSharedMaterial(std::move(material));
    return renderer;
}

Ref<Material> MakeGlass() {
    const auto glass = Make<Material>(*Paint(Glass));
    glass->SetMainColor(Color(0.55f, 0.7f, 0.76f, 0.32f));
    glass->SetBlending(Blending::Transparent);
    return glass;
}

// Adds a wheel, which rolls about its x axis.
SceneNode& AddWheel(
    SceneNode& parent, std::string name, const Vector3& place, bool isOnRight, CarBodyView& view) {
    SceneNode& wheel = parent.AddChild(std::move(name));
    wheel.Transform().SetLocalPosition(place);
    MeshRenderer& tyre = AddSurface(wheel, "Tyre", TyrePaint());
    // The mesh has its outer side on the right.
    if (!isOnRight)
        tyre.Transform().SetLocalEuler({0, 180, 0});
    view._wheels.emplace_back(tyre);
    return wheel;
}

// Adds the skid marks and the smoke of a sliding tyre.
SceneNode& AddSkidMarks(SceneNode& parent, const Vector3& place) {
    SceneNode& node = parent.AddChild("SkidMarks");
    node.Transform().SetLocalPosition(place + Vector3(0, 0.025f, 0));
    node.Transform().SetLocalEuler({-55, 180, 0});
    auto& trail = node.Add<TrailRenderer>();
    trail.SetSharedMaterial(Make<Material>());
    trail._liesFlat = true;
    trail._time = 12;
    trail._startWidth = trail._endWidth = SkidWidth;
    trail._startColor = trail._endColor = Color(1, 1, 1, 0.7f);
    auto& smoke = node.Add<ParticleSystem>();
    smoke._settings.PlaysByItself = false;
    smoke._settings.Rate = 34;
    smoke._settings.StartLifetime = {0.5f, 1.1f};
    smoke._settings.StartSpeed = {0.4f, 1.4f};
    smoke._settings.StartSize = {0.25f, 0.5f};
    smoke._settings.EndSize = 3.2f;
    smoke._settings.StartColor = Color(0.95f, 0.94f, 0.92f, 0.5f);
    smoke._settings.Gravity = -0.5f;
    return node;
}

// --- The whole ---

void PutOnLayer(SceneNode& node) {
    node.SetLayer(VehicleLayer);
    for (const Handle<SceneNode>& child : node.Children())
        PutOnLayer(*child);
}

// Adds the components of the car's entity. The controller, which is added next, needs them.
void Register(SceneNode& car) {
    car.Add<EntityBehaviour>();
    auto& interpolator = car.Add<MovementController::RemoteInterpolator>();
    car.Add<Entities::Behaviours::Movable>()._remoteInterpolator = interpolator;
    // Plays the music that the owner has chosen.
    car.Add<Entities::Behaviours::AudioSourceController>();
}

CarBodyView& AddBody(SceneNode& car, SceneNode& body, const Plan& plan) {
    auto& obstacle = car.Add<BoxCollider>();
    obstacle.SetCenter(plan.Obstacle.Center);
    obstacle.SetSize(plan.Obstacle.Size());
    const auto slippery = Make<PhysicsMaterial>();
    slippery->_friction = 0;
    obstacle.SetMaterial(slippery);
    auto& view = car.Add<CarBodyView>();
    view._body = plan.Body;
    view._paint = AddSurface(body, "Paint", Paint(Color32(Color::White)));
    view._trim = AddSurface(body, "Trim", Paint(Color32(Color::White)));
    view._glass = AddSurface(body, "Glass", MakeGlass());
    view._glass->SetCastsShadows(false);
    return view;
}

// Adds a small kinematic collider by which triggers notice the car even while another player drives it: the
// car has no body of its own then. Taps and wheels ignore the collider.
void AddFeeler(SceneNode& car, const Vector3& place) {
    SceneNode& node = car.AddChild("Feeler");
    node.SetLayer(UntouchableLayer);
    node.Transform().SetLocalPosition(place);
    auto& carrier = node.Add<Rigidbody>();
    carrier.SetKinematic(true);
    carrier.SetCollides(false);
    node.Add<BoxCollider>().SetSize(Vector3(0.2f));
}

// Adds everything that both kinds of car have: sounds, commands, ownership and seats.
template <class Controller>
void Equip(SceneNode& car, SceneNode& body, const Plan& plan, Controller& controller, House::Buzzer& horn,
    const CarBodyView& view) {
    controller._engineSfxController = AddSound(car, "Engine", AssetOf(BuildEngine));
    controller._tireSfxController = AddSound(car, "Tyres", AssetOf(BuildSqueal));
    auto& vehicle = car.Add<Vehicle>();
    vehicle._renderers = {view._paint};
    vehicle._sitCommand = Ref(&AssetOf(BuildRideCommand));
    vehicle._driveCommand = Ref(&AssetOf(BuildDriveCommand));
    vehicle._entity = car.Get<EntityBehaviour>();
    vehicle._vehicleController = controller;
    vehicle._movable = car.Get<Entities::Behaviours::Movable>();
    vehicle._lockable = car.Add<Entities::Behaviours::Lockable>();
    vehicle._ownableVehicle = car.Add<Entities::Behaviours::OwnableVehicle>();
    vehicle._ownableEntities = {horn.Node()};
    car.Add<Entities::Behaviours::Colorable>()._colorableView = vehicle;
    car.Add<Growth>()._radius = 1.4f;
    AddSeats(car, body, plan, vehicle);
    PutOnLayer(car);
    AddFeeler(car, plan.Obstacle.Center);
}

// The points where the wheels touch the ground: front left, front right, rear left, rear right.
std::array<Vector3, 4> WheelPlaces(const WheelLayout& layout) {
    return {Vector3(-layout.Track, 0, layout.FrontAxle), Vector3(layout.Track, 0, layout.FrontAxle),
        Vector3(-layout.Track, 0, layout.RearAxle), Vector3(layout.Track, 0, layout.RearAxle)};
}

}

SphereVehicleController& BuildCar(SceneNode& car, const Plan& plan) {
    Register(car);
    auto& controller = car.Add<SphereVehicleController>();
    car.Add<SnowTire>()._car = controller;
    SceneNode& pivot = car.AddChild("Pivot");
    SceneNode& body = pivot.AddChild("Body");
    CarBodyView& view = AddBody(car, body, plan);

    const float radius = plan.Wheels.WheelRadius;
    const Vector3 up(0, radius, 0);
    const std::array places = WheelPlaces(plan.Wheels);
    for (const std::size_t side : {0u, 1u}) {
        SceneNode& steering = pivot.AddChild("FrontWheel");
        steering.Transform().SetLocalPosition(places[side] + up);
        AddWheel(steering, "Rolling", Vector3(0), places[side].x > 0, view);
        controller.FrontWheels[side] = steering.Transform();
        const Vector3& rear = places[side + 2];
        controller.RearWheels[side] = AddWheel(pivot, "RearWheel", rear + up, rear.x > 0, view).Transform();
        AddSkidMarks(pivot, rear).Add<Quenlow::Zimbary::Gameplay::Vehicle::SkidMarks>().carController =
            controller;
    }

    SceneNode& ball = car.AddChild("Ball");
    ball.Transform().SetLocalPosition(up);
    auto& rolling = ball.Add<SphereCollider>();
    rolling.SetRadius(radius);
    controller.frictionMaterial = Make<PhysicsMaterial>();
    rolling.SetMaterial(controller.frictionMaterial);

    controller._carBody = car;
    controller._rb = ball;
    controller.BodyMesh = body.Transform();
    controller._wheelRadius = radius;
    controller.skidWidth = SkidWidth;
    controller.drivableSurface = {
        LayerMask::All().Bits & ~(LayerMask::Of(VehicleLayer).Bits | LayerMask::Of(OwnBodyLayer).Bits |
                                    LayerMask::Of(UntouchableLayer).Bits)};
    House::Buzzer& horn = AddHorn(car, plan);
    controller._buzzer = horn;
    Equip(car, body, plan, controller, horn, view);
    return controller;
}

CarController& BuildSprungCar(SceneNode& car, const Plan& plan) {
    Register(car);
    auto& controller = car.Add<CarController>();
    SceneNode& body = car.AddChild("Body");
    CarBodyView& view = AddBody(car, body, plan);
    SceneNode& wheels = car.AddChild("Wheels");
    wheels.SetActive(false);
    controller._wheelsGroup = wheels;

    const float radius = plan.Wheels.WheelRadius;
    const std::array places = WheelPlaces(plan.Wheels);
    std::array<Handle<Wheel>, 4> hubs;
    std::array<Handle<Engine::Transform>, 4> meshes;
    for (std::size_t i = 0; i < places.size(); ++i) {
        SceneNode& node = wheels.AddChild("Wheel");
        auto& wheel = node.Add<Wheel>();
        wheel._radius = radius;
        // The spring is compressed by the car's weight. This offset puts the tyre at the same height as while
        // nobody drives.
        const float pressed = CarController::Mass * Length(Physics::Gravity()) / 4 / wheel._spring;
        node.Transform().SetLocalPosition(places[i] + Vector3(0, radius + wheel._travel - pressed, 0));
        hubs[i] = wheel;
        meshes[i] =
            AddWheel(car, "Tyre", places[i] + Vector3(0, radius, 0), places[i].x > 0, view).Transform();
    }
    controller.frontLeftCollider = hubs[0];
    controller.frontRightCollider = hubs[1];
    controller.rearLeftCollider = hubs[2];
    controller.rearRightCollider = hubs[3];
    controller.frontLeftMesh = meshes[0];
    controller.frontRightMesh = meshes[1];
    controller.rearLeftMesh = meshes[2];
    controller.rearRightMesh = meshes[3];

    const SceneNode& left = AddSkidMarks(car, places[2]);
    const SceneNode& right = AddSkidMarks(car, places[3]);
    controller.RLWTireSkid = left.Get<TrailRenderer>();
    controller.RRWTireSkid = right.Get<TrailRenderer>();
    controller.RLWParticleSystem = left.Get<ParticleSystem>();
    controller.RRWParticleSystem = right.Get<ParticleSystem>();
    for (const auto& skid : {controller.RLWTireSkid, controller.RRWTireSkid})
        skid->SharedMaterial()->SetMainColor(Color::Black);
    House::Buzzer& horn = AddHorn(car, plan);
    controller._horn = horn;
    Equip(car, body, plan, controller, horn, view);
    return controller;
}

}
