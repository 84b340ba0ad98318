#include "content/Square.h"

#include "audio/AudioListenerController.h"
#include "content/Areas.h"
#include "content/building/Shapes.h"
#include "content/building/Site.h"
#include "content/bus/BusStops.h"
#include "content/houses/Street.h"
#include "content/hud/MapPicture.h"
#include "content/hud/Overlays.h"
#include "content/hud/PropertyMenus.h"
#include "content/items/PortraitStudio.h"
#include "content/parcels/Parcels.h"
#include "content/sounds/Sounds.h"
#include "content/things/Things.h"
#include "content/town/Garden.h"
#include "content/town/Hills.h"
#include "content/town/Paving.h"
#include "content/town/Sky.h"
#include "content/town/SquareHouses.h"
#include "content/town/Sun.h"
#include "content/vehicles/Road.h"
#include "engine/audio/AudioListener.h"
#include "engine/cameras/CameraDirector.h"
#include "engine/core/Runtime.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/values/Random.h"
#include "flow/themes/BackgroundMusicTrigger.h"
#include "flow/themes/DayLightProgression.h"
#include "physics/BoxCollider.h"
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

void AddTree(SceneNode& parent, const Vector3& position, float size) {
    SceneNode& tree = parent.AddChild("Tree");
    tree.Transform().SetLocalPosition(position);
    tree.Transform().SetLocalScale(Vector3(size));
    Building building(tree);
    const Site site = Site(building).AsThing();
    site.Cylinder(Wood, 0.13f, 0, 1.4f, 0.01f, 10).Solid({-0.11f, 0, -0.11f}, {0.11f, 1.4f, 0.11f});
    site.At({0, 2.1f, 0}).Ellipsoid(Leaves, {0.95f, 0.9f, 0.95f}, 20);
    site.At({0.2f, 2.95f, 0.15f}).Ellipsoid({118, 170, 104}, Vector3(0.65f), 16);
    building.Finish();
}

// Hides the drops while the camera is among them, because each would cover a part of the view.
class Spray final : public Component {
public:
    void OnLate() override {
        constexpr float Near = 3.5f;
        const Handle<Camera> camera = Camera::Main();
        const bool isNear = camera && Distance(camera->Transform().Position(), Transform().Position()) < Near;
        Get<ParticleSystem>()->SetEnabled(!isNear);
    }
};

void AddFountain(SceneNode& parent) {
    SceneNode& fountain = parent.AddChild("Fountain");
    const Ref<Mesh>& disc = Part<Primitives>().Cylinder();
    MakeSolid(AddShape(fountain, "Step", disc, Stone, {{0, 0.1f, 0}, {5, 0.2f, 5}}));
    MakeSolid(AddShape(fountain, "Basin", disc, White, {{0, 0.4f, 0}, {4, 0.6f, 4}}));
    AddShape(fountain, "Water", disc, Water, {{0, 0.42f, 0}, {3.6f, 0.6f, 3.6f}});
    // The player's camera leaves out the top, and the basin stays.
    SceneNode& top = fountain.AddChild("Top");
    AsThing(top, Noticed::ByColliders);
    MakeSolid(AddShape(top, "Column", disc, White, {{0, 1.1f, 0}, {0.5f, 1.8f, 0.5f}})).SetLayer(WallLayer);
    MakeSolid(AddShape(top, "Bowl", disc, White, {{0, 1.95f, 0}, {1.7f, 0.2f, 1.7f}})).SetLayer(WallLayer);
    MakeSolid(
        AddShape(top, "Ball", Part<Primitives>().Sphere(), {232, 150, 96}, {{0, 2.4f, 0}, Vector3(0.7f)}))
        .SetLayer(WallLayer);

    SceneNode& spray = fountain.AddChild("Spray");
    spray.Transform().SetLocalPosition({0, 2.7f, 0});
    spray.Transform().SetLocalEuler({-90, 0, 0});
    ParticleSettings& drops = spray.Add<ParticleSystem>()._settings;
    // Speed, gravity and cone angle let the drops land in the basin.
    drops.Rate = 200;
    drops.StartLifetime = {1.2f, 1.3f};
    drops.StartSpeed = {2.8f, 3.3f};
    drops.ConeAngle = 21;
    drops.StartSize = {0.05f, 0.11f};
    drops.StartColor = Color(0.97f, 0.99f, 1);
    drops.EndColor = Color(0.7f, 0.88f, 1, 0.7f);
    drops.Gravity = 7;
    spray.Add<Spray>();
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

// A shallow pond behind a low rim. Its bottom is tagged as water: players who stand on it wade.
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
    // Each game keeps to one of them. With only a few, friends would often arrive inside each other.
    return {"square-1", "square-2", "square-3", "square-4", "square-5", "square-6", "square-7", "square-8",
        "square-9"};
}

SceneNode& BuildTown(Scene& scene) {
    scene.Add("Sun").Add<Sun>();
    scene.Add("Sky").Add<CloudDrift>();

    SceneNode& camera = scene.Add("Camera");
    camera.SetTag("MainCamera");
    camera.Add<CameraDirector>();
    // The distance from which small things are no longer drawn.
    camera.Add<Quenlow::Zimbary::DistanceCuller>()._distance = 50;
    SceneNode& listener = scene.Add("Listener");
    // Until the player arrives, the fountain is heard from afar.
    listener.Transform().SetPosition({0, 15, 0});
    listener.Add<AudioListener>();
    listener.Add<AudioListenerController>();
    scene.Add("Daylight").Add<Quenlow::Zimbary::DayLightProgression>();

    SceneNode& square = scene.Add("Square");
    const Ref<Mesh>& disc = Part<Primitives>().Cylinder();
    MakeSolid(AddShape(square, "Meadow", disc, Grass, {{0, -0.5f, 0}, {280, 1, 280}}))
        .Require<MeshRenderer>()
        .SetCastsShadows(false);
    AddPaving(square);
    AddFountain(square);
    AddPond(square, {-2, 0, -22});

    AddSquareHouses(square);
    Vehicles::BuildRoad(square.AddChild("Road"));
    AddHills(square.AddChild("Hills"));

    Random random(7);
    for (const float degrees : {-94.0f, -55.0f, -18.0f, 18.0f, 52.0f, 103.0f}) {
        const Vector3 way = AngleAxis(degrees, Axis::Up) * Axis::Forward;
        AddTree(square, way * random.Range(13.8f, 14.8f), random.Range(0.85f, 1.2f));
        // The north stays free for the street of houses.
        if (std::abs(degrees) > 20)
            AddTree(square, way * random.Range(26.0f, 29.0f), random.Range(1.2f, 1.9f));
    }
    for (const float degrees : {45.0f, 135.0f, 225.0f, 315.0f})
        AddBench(
            square, {AngleAxis(degrees, Axis::Up) * Vector3(0, 0.04f, 4.6f), Vector3(1), {0, degrees, 0}});

    // This bench faces the pond.
    AddBench(square, {{-2, 0, -16.4f}, Vector3(1), {}});
    AddGarden(square.AddChild("Garden"));
    return square;
}

// Adds a trigger far below the town that brings back players and vehicles that fall off the world.
void AddRespawner(SceneNode& node) {
    node.Transform().SetLocalPosition({0, -40, 0});
    auto& collider = node.Add<BoxCollider>();
    collider.SetSize({2000, 20, 2000});
    collider.SetTrigger(true);
    node.Add<WorldRespawner>();
    node.Add<Vehicle::VehicleRespawner>();
}

void CullSmallThings(SceneNode& node) {
    constexpr float Small = 1.2f;
    const auto renderer = node.Get<MeshRenderer>();
    if (renderer && node.Layer() == 0 && Length(renderer->Bounds().Size()) < Small)
        node.SetLayer(SmallThingsLayer);
    for (const Handle<SceneNode>& child : node.Children())
        CullSmallThings(*child);
}

void BuildSquare(Scene& scene) {
    SceneNode& square = BuildTown(scene);
    AddThings(square);
    CullSmallThings(square);
    BuildStreet(scene.Add("Street"));
    Parcels::BuildParcels(scene.Add("Parcels"));
    BuildBusStops(scene.Add("Buses"));
    BuildPropertyMenus(scene.Add("Menus"));
    BuildCover(scene.Add("Cover"));
    scene.Add("Map").Add<MapPainter>();
    scene.Add("Music").Add<BackgroundMusicTrigger>();
    AddAreas(scene, scene.Add("Performance").Add<PerformanceManager>());
    AddPortraitStudio(scene.Add("Studio"));
    AddRespawner(scene.Add("Below"));
    // A game keeps to one id, but its place changes with each visit. Otherwise two friends with the same one
    // would always arrive inside each other.
    std::vector<std::string> ids = SpawnPoints();
    std::ranges::rotate(ids, ids.begin() + Random::Shared().Range(0, static_cast<int>(ids.size())));
    float x = -3;
    for (const std::string& id : ids) {
        SceneNode& place = scene.Add("SpawnPoint");
        place.Transform().SetLocalPosition({x, 0.1f, -7});
        place.Add<SpawnPoint>();
        place.Add<EntityBehaviour>()._id = id;
        x += 0.75f;
    }
}

}
