#include "content/Square.h"

#include "audio/AudioListenerController.h"
#include "content/bus/BusStops.h"
#include "content/houses/Site.h"
#include "content/houses/Street.h"
#include "content/hud/MapPicture.h"
#include "content/hud/Overlays.h"
#include "content/hud/PropertyMenus.h"
#include "content/items/PortraitStudio.h"
#include "content/parcels/Parcels.h"
#include "content/Shapes.h"
#include "content/sounds/Sounds.h"
#include "content/things/Things.h"
#include "content/vehicles/Road.h"
#include "engine/audio/AudioListener.h"
#include "engine/cameras/CameraDirector.h"
#include "engine/core/Runtime.h"
#include "engine/graphics/Environment.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/values/Random.h"
#include "flow/themes/BackgroundMusicTrigger.h"
#include "flow/themes/DayLightProgression.h"
#include "physics/BoxCollider.h"
#include "physics/SphereCollider.h"
#include "player/performance/PerformanceManager.h"
#include "player/spawning/SpawnPoint.h"
#include "player/spawning/WorldRespawner.h"
#include "things/props/DistanceCuller.h"
#include "things/vehicles/VehicleRespawner.h"
#include "world/entities/behaviours/EntityBehaviour.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::Audio::AudioListenerController;
using Quenlow::Zimbary::Gameplay::Audio::BackgroundMusicTrigger;
using Quenlow::Zimbary::Gameplay::Entities::Behaviours::EntityBehaviour;
using Quenlow::Zimbary::Gameplay::Performance::PerformanceManager;
using Quenlow::Zimbary::Gameplay::Player::SpawnPoint;
using Quenlow::Zimbary::Gameplay::Player::WorldRespawner;

namespace Vehicle = Quenlow::Zimbary::Gameplay::Vehicle;

namespace {

void AddHouse(SceneNode& parent, const Place& place, const Color32& wall, const Color32& roof) {
    SceneNode& house = parent.AddChild("House");
    house.Transform().SetLocalPosition(place.Position);
    house.Transform().SetLocalEuler(place.Euler);
    const Vector3 size = place.Scale;
    MakeSolid(AddBox(house, "Walls", wall, {{0, size.y / 2, 0}, size})).SetLayer(WallLayer);
    AddBox(house, "Plinth", Stone, {{0, 0.15f, 0}, {size.x + 0.15f, 0.3f, size.z + 0.15f}});
    MakeSolid(AddBox(house, "Roof", roof, {{0, size.y + 0.15f, 0}, {size.x + 0.6f, 0.3f, size.z + 0.6f}}))
        .SetLayer(WallLayer);
    AddBox(house, "Attic", roof, {{0, size.y + 0.5f, 0}, {size.x - 0.4f, 0.5f, size.z - 0.4f}});
    // The front looks along the house's -z.
    const float front = -size.z / 2;
    AddBox(house, "Door", Wood, {{0, 1.05f, front}, {0.9f, 1.9f, 0.12f}});
    MakeSolid(AddBox(house, "Step", Stone, {{0, 0.1f, front - 0.3f}, {1.4f, 0.2f, 0.6f}}));
    for (float height = 1.5f; height < size.y - 0.6f; height += 1.7f) {
        for (const float side : {-1.0f, 1.0f}) {
            const Vector3 middle(side * size.x * 0.32f, height, front);
            AddBox(house, "Frame", White, {middle, {0.95f, 1.05f, 0.1f}});
            AddBox(house, "Window", Glass, {middle, {0.75f, 0.85f, 0.16f}});
        }
    }
}

void AddTree(SceneNode& parent, const Vector3& position, float size) {
    SceneNode& tree = parent.AddChild("Tree");
    tree.Transform().SetLocalPosition(position);
    tree.Transform().SetLocalScale(Vector3(size));
    auto& shapes = Part<Primitives>();
    MakeSolid(AddShape(tree, "Trunk", shapes.Cylinder(), Wood, {{0, 0.7f, 0}, {0.26f, 1.4f, 0.26f}}));
    AddShape(tree, "Crown", shapes.Sphere(), Leaves, {{0, 2.1f, 0}, {1.9f, 1.8f, 1.9f}});
    AddShape(tree, "Top", shapes.Sphere(), Color32(118, 170, 104), {{0.2f, 2.95f, 0.15f}, Vector3(1.3f)});
    SceneNode& leaves = tree.AddChild("Leaves");
    leaves.SetLayer(LeavesLayer);
    auto& reach = leaves.Add<SphereCollider>();
    reach.SetCenter({0.05f, 2.35f, 0});
    reach.SetRadius(1.1f);
    reach.SetTrigger(true);
}

void AddFountain(SceneNode& parent) {
    SceneNode& fountain = parent.AddChild("Fountain");
    const Ref<Mesh>& disc = Part<Primitives>().Cylinder();
    MakeSolid(AddShape(fountain, "Step", disc, Stone, {{0, 0.1f, 0}, {5, 0.2f, 5}}));
    MakeSolid(AddShape(fountain, "Basin", disc, White, {{0, 0.4f, 0}, {4, 0.6f, 4}}));
    AddShape(fountain, "Water", disc, Water, {{0, 0.42f, 0}, {3.6f, 0.6f, 3.6f}});
    MakeSolid(AddShape(fountain, "Column", disc, White, {{0, 1.1f, 0}, {0.5f, 1.8f, 0.5f}}));
    MakeSolid(AddShape(fountain, "Bowl", disc, White, {{0, 1.95f, 0}, {1.7f, 0.2f, 1.7f}}));
    AddShape(fountain, "Ball", Part<Primitives>().Sphere(), {232, 150, 96}, {{0, 2.4f, 0}, Vector3(0.7f)});

    SceneNode& spray = fountain.AddChild("Spray");
    spray.Transform().SetLocalPosition({0, 2.7f, 0});
    spray.Transform().SetLocalEuler({-90, 0, 0});
    ParticleSettings& drops = spray.Add<ParticleSystem>()._settings;
    drops.Rate = 120;
    drops.StartLifetime = {0.7f, 0.9f};
    drops.StartSpeed = {2.8f, 3.6f};
    drops.StartSize = {0.08f, 0.14f};
    drops.StartColor = Color(0.75f, 0.9f, 1);
    drops.Gravity = 7;
}

void AddBench(SceneNode& parent, const Place& place) {
    SceneNode& bench = parent.AddChild("Bench");
    bench.Transform().SetLocalPosition(place.Position);
    bench.Transform().SetLocalEuler(place.Euler);
    MakeSolid(AddBox(bench, "Seat", Wood, {{0, 0.5f, 0}, {1.8f, 0.1f, 0.5f}}));
    MakeSolid(AddBox(bench, "Back", Wood, {{0, 0.85f, 0.25f}, {1.8f, 0.35f, 0.08f}, {-8, 0, 0}}));
    for (const float side : {-0.75f, 0.75f})
        MakeSolid(AddBox(bench, "Foot", Stone, {{side, 0.25f, 0}, {0.12f, 0.5f, 0.45f}}));
}

// A slab whose upper side leads from one point to another.
void AddSlope(SceneNode& parent, std::string name, const Color32& color, const Vector3& foot,
    const Vector3& top, float width) {
    constexpr float Thickness = 0.3f;
    const Quaternion rotation = LookRotation(top - foot);
    const Vector3 middle = (foot + top) / 2.0f - rotation * Axis::Up * (Thickness / 2);
    MakeSolid(AddBox(parent, std::move(name), color,
        {middle, {width, Thickness, Distance(foot, top)}, ToEuler(rotation)}));
}

// A terrace with steps on one side and a ramp on the other.
void AddTerrace(SceneNode& parent, const Place& place) {
    SceneNode& terrace = parent.AddChild("Terrace");
    terrace.Transform().SetLocalPosition(place.Position);
    terrace.Transform().SetLocalEuler(place.Euler);
    constexpr int Steps = 6;
    constexpr float Rise = 0.2f;
    constexpr float Height = Steps * Rise;
    MakeSolid(AddBox(terrace, "Floor", Paving, {{0, Height / 2, 0}, {3.4f, Height, 3}}));
    for (int step = 1; step < Steps; ++step) {
        const float height = Rise * static_cast<float>(step);
        const float front = -1.5f - 0.5f * static_cast<float>(Steps - step);
        MakeSolid(AddBox(terrace, "Step", step % 2 == 0 ? Stone : White,
            {{0, height / 2, (front - 1.5f) / 2}, {2.4f, height, -1.5f - front}}));
    }
    AddSlope(terrace, "Ramp", Stone, {0, 0, 5.5f}, {0, Height, 1.5f}, 2.4f);
}

// A pyramid's side, too steep to stand on.
void AddRock(SceneNode& parent, const Place& place) {
    SceneNode& rock = parent.AddChild("Rock");
    rock.Transform().SetLocalPosition(place.Position);
    rock.Transform().SetLocalEuler(place.Euler);
    MakeSolid(AddBox(rock, "Top", Stone, {{0, 1.3f, 1}, {4, 2.6f, 2}}));
    AddSlope(rock, "Side", {168, 158, 148}, {0, 0, -1.5f}, {0, 2.6f, 0.05f}, 4);
}

// A shallow pond behind a low rim. What one stands on in there counts as water.
void AddPond(SceneNode& parent, const Vector3& position) {
    constexpr float Radius = 4;
    constexpr int Stones = 20;
    SceneNode& pond = parent.AddChild("Pond");
    pond.Transform().SetLocalPosition(position);
    const Ref<Mesh>& disc = Part<Primitives>().Cylinder();
    SceneNode& bottom =
        AddShape(pond, "Bottom", disc, {96, 140, 150}, {{0, 0, 0}, {2 * Radius, 0.1f, 2 * Radius}});
    MakeSolid(bottom).SetTag("Water");
    SceneNode& surface =
        AddShape(pond, "Surface", disc, Water, {{0, 0.26f, 0}, {2 * Radius, 0.02f, 2 * Radius}});
    auto& renderer = surface.Require<MeshRenderer>();
    renderer.SetCastsShadows(false);
    Material& water = renderer.OwnMaterial();
    water.SetMainColor(Color(Water).WithAlpha(0.6f));
    water.SetBlending(Blending::Transparent);
    for (int i = 0; i < Stones; ++i) {
        const float degrees = 360.0f * static_cast<float>(i) / Stones;
        MakeSolid(AddBox(pond, "Rim", i % 2 == 0 ? Stone : White,
            {AngleAxis(degrees, Axis::Up) * Vector3(0, 0.17f, Radius), {1.34f, 0.34f, 0.5f},
                {0, degrees, 0}}));
    }
}

}

std::vector<std::string> SpawnPoints() {
    return {"square-1", "square-2", "square-3", "square-4"};
}

SceneNode& BuildTown(Scene& scene) {
    SceneNode& sun = scene.Add("Sun");
    sun.Transform().SetLocalEuler({46, 38, 0});
    sun.Add<Light>();

    SceneNode& camera = scene.Add("Camera");
    camera.SetTag("MainCamera");
    camera.Add<CameraDirector>();
    // Behind it, there is mist.
    camera.Add<Quenlow::Zimbary::DistanceCuller>()._distance = 50;
    SceneNode& listener = scene.Add("Listener");
    listener.Add<AudioListener>();
    listener.Add<AudioListenerController>();
    scene.Add("Performance").Add<PerformanceManager>();
    scene.Add("Daylight").Add<Quenlow::Zimbary::DayLightProgression>();

    SceneNode& square = scene.Add("Square");
    const Ref<Mesh>& disc = Part<Primitives>().Cylinder();
    MakeSolid(AddShape(square, "Meadow", disc, Grass, {{0, -0.5f, 0}, {280, 1, 280}}));
    MakeSolid(AddShape(square, "Paving", disc, Paving, {{0, 0.01f, 0}, {28, 0.06f, 28}}));
    AddFountain(square);
    AddTerrace(square, {{-11, 0, -16}, Vector3(1), {0, 235, 0}});
    AddRock(square, {{12, 0, -15}, Vector3(1), {0, 130, 0}});
    MakeSolid(AddBox(square, "Wall", {216, 170, 140}, {{5, 0.6f, -18}, {4, 1.2f, 1}}));
    AddPond(square, {-2, 0, -22});

    struct Front {
        float Degrees;
        Vector3 Size;
        Color32 Wall;
        Color32 Roof;
    };

    for (const Front& front : {Front{-112, {4, 4.8f, 3.6f}, {222, 164, 146}, {120, 82, 84}},
             Front{-74, {4.6f, 3.6f, 3.4f}, {196, 212, 180}, {104, 116, 96}},
             Front{-37, {4, 5.8f, 3.8f}, {236, 196, 150}, {186, 96, 74}},
             Front{36, {3.8f, 5.8f, 3.4f}, {176, 200, 206}, {92, 104, 122}},
             Front{75, {5, 3.6f, 3.6f}, {240, 220, 176}, {196, 118, 82}},
             Front{113, {4.2f, 4.8f, 3.6f}, {190, 190, 214}, {104, 96, 128}}}) {
        const Vector3 position = AngleAxis(front.Degrees, Axis::Up) * Vector3(0, 0, 18.5f);
        AddHouse(square, {position, front.Size * 1.3f, {0, front.Degrees, 0}}, front.Wall, front.Roof);
    }

    Vehicles::BuildRoad(square.AddChild("Road"));

    Random random(7);
    for (const float degrees : {-94.0f, -55.0f, -18.0f, 18.0f, 52.0f, 103.0f}) {
        const Vector3 way = AngleAxis(degrees, Axis::Up) * Axis::Forward;
        AddTree(square, way * random.Range(13.8f, 14.8f), random.Range(0.85f, 1.2f));
        // The houses' street is to the north.
        if (std::abs(degrees) > 20)
            AddTree(square, way * random.Range(26.0f, 29.0f), random.Range(1.2f, 1.9f));
    }
    for (const float degrees : {45.0f, 135.0f, 225.0f, 315.0f})
        AddBench(
            square, {AngleAxis(degrees, Axis::Up) * Vector3(0, 0.04f, 4.6f), Vector3(1), {0, degrees, 0}});

    Part<Environment>().SetAmbientLight({0.65f, 0.7f, 0.77f}, {0.54f, 0.5f, 0.46f});
    Part<Environment>().SetFog(Color(0.85f, 0.91f, 0.95f), 40, 110);
    return square;
}

// Catches who falls off the world.
void AddRespawner(SceneNode& node) {
    node.Transform().SetLocalPosition({0, -40, 0});
    auto& reach = node.Add<BoxCollider>();
    reach.SetSize({2000, 20, 2000});
    reach.SetTrigger(true);
    node.Add<WorldRespawner>();
    node.Add<Vehicle::VehicleRespawner>();
}

void LeaveOutInTheDistance(SceneNode& node) {
    constexpr float Small = 1.2f;
    const auto renderer = node.Get<MeshRenderer>();
    if (renderer && node.Layer() == 0 && Length(renderer->Bounds().Size()) < Small)
        node.SetLayer(SmallThingsLayer);
    for (const Handle<SceneNode>& child : node.Children())
        LeaveOutInTheDistance(*child);
}

void BuildSquare(Scene& scene) {
    SceneNode& square = BuildTown(scene);
    AddThings(square);
    LeaveOutInTheDistance(square);
    BuildStreet(scene.Add("Street"));
    Parcels::BuildParcels(scene.Add("Parcels"));
    BuildBusStops(scene.Add("Buses"));
    BuildPropertyMenus(scene.Add("Menus"));
    BuildCover(scene.Add("Cover"));
    scene.Add("Map").Add<MapPainter>();
    scene.Add("Music").Add<BackgroundMusicTrigger>();
    AddPortraitStudio(scene.Add("Studio"));
    AddRespawner(scene.Add("Below"));
    float x = -3;
    for (const std::string& id : SpawnPoints()) {
        SceneNode& place = scene.Add("SpawnPoint");
        place.Transform().SetLocalPosition({x, 0.1f, -7});
        place.Add<SpawnPoint>();
        place.Add<EntityBehaviour>()._id = id;
        x += 2;
    }
}

}
