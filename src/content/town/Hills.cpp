#include "content/town/Hills.h"

#include "content/building/QuadMeshBuilder.h"
#include "content/building/Walls.h"
#include "content/town/Backslope.h"
#include "content/vehicles/Road.h"
#include "engine/values/Random.h"
#include "physics/BoxCollider.h"
#include "physics/MeshCollider.h"

namespace Content {

using namespace Engine;

namespace {

// The rows of vertices of the ground's mesh, as distances outwards from the road's middle line.
constexpr std::array Cuts = {
    11.0f, 16.0f, 20.0f, 25.0f, 30.0f, 36.0f, 50.0f, 60.0f, 65.0f, 70.0f, 75.0f, 80.0f, 88.0f, 98.0f};
constexpr float Valley = 50;
constexpr int Sections = 136;

constexpr Color32 NearGrass = Grass;
constexpr Color32 FarGrass(126, 168, 110);

float SmoothStep(float from, float to, float value) {
    const float way = InverseLerp(from, to, value);
    return way * way * (3 - 2 * way);
}

// The point of the ground at a distance along the road and a distance outwards from it.
Vector3 GroundAt(float along, float out) {
    const Vehicles::RoadPoint road = Vehicles::RoadAt(along);
    Vector3 place = road.Position - Cross(Axis::Up, road.Ahead) * out;
    const float inner = 5.6f + 1.6f * std::sin(place.x * 0.07f + place.z * 0.03f) +
                        1.3f * std::sin(place.z * 0.08f - place.x * 0.04f);
    const float outer =
        23 + 4.5f * std::sin(place.x * 0.036f + 1) + 4 * std::sin(place.z * 0.043f + place.x * 0.02f);
    place.y = 0;
    const float building = SmoothStep(LevelRadius, LevelRadius + 17, Distance(place, LevelGround));
    // Level ground lies just below the meadow, which covers it.
    place.y = inner * SmoothStep(12, 36, out) * building + (outer - inner) * SmoothStep(60, 81, out) - 0.05f;
    return place;
}

Ref<Mesh> ShapeGround() {
    const float length = Vehicles::RoadLength() / Sections;
    const auto normalAt = [](float along, float out) {
        constexpr float Step = 1.5f;
        return Normalized(Cross(GroundAt(along + Step, out) - GroundAt(along - Step, out),
            GroundAt(along, out - Step) - GroundAt(along, out + Step)));
    };
    QuadMeshBuilder quads;
    for (int section = 0; section < Sections; ++section) {
        const float from = length * static_cast<float>(section);
        const float to = from + length;
        for (std::size_t i = 0; i + 1 < Cuts.size(); ++i) {
            const float inner = Cuts[i];
            const float outer = Cuts[i + 1];
            quads.Add(
                {GroundAt(from, outer), GroundAt(to, outer), GroundAt(to, inner), GroundAt(from, inner)},
                {normalAt(from, outer), normalAt(to, outer), normalAt(to, inner), normalAt(from, inner)},
                inner < Valley ? NearGrass : FarGrass);
        }
    }
    return quads.Finish();
}

// Surrounds the hills with triggers that push cars back from the steepest slope, and with invisible walls
// behind them.
void AddBarrier(SceneNode& hills) {
    constexpr int Parts = Sections / 2;
    constexpr float Out = 71;
    constexpr float Depth = 11;
    const float length = Vehicles::RoadLength() / Parts;
    for (int i = 0; i < Parts; ++i) {
        const float along = length * static_cast<float>(i);
        const Vector3 from = GroundAt(along, Out);
        const Vector3 to = GroundAt(along + length, Out);
        SceneNode& part = hills.AddChild("Barrier");
        part.SetLayer(UntouchableLayer);
        // The object's +x points back to the road.
        part.Transform().SetPlacement(
            (from + to) / 2.0f, LookRotation(Vector3(to.x - from.x, 0, to.z - from.z)));
        const float width = Distance(from, to) + 1;
        auto& wall = part.Add<BoxCollider>();
        wall.SetCenter({-1.5f, 10, 0});
        wall.SetSize({3, 40, width});
        SceneNode& slope = part.AddChild("Backslope");
        slope.SetLayer(UntouchableLayer);
        auto& collider = slope.Add<BoxCollider>();
        collider.SetCenter({Depth / 2, 5, 0});
        collider.SetSize({Depth, 40, width});
        collider.SetTrigger(true);
        slope.Add<Backslope>();
    }
}

void AddRoundTree(const Site& site, int number) {
    const Color32 color = Varied(Leaves, number, 0.1f);
    site.Box(Wood, {-0.2f, -0.4f, -0.2f}, {0.2f, 2, 0.2f}, 0)
        .At({0, 3.3f, 0})
        .Ellipsoid(color, {1.7f, 1.8f, 1.7f}, 8);
    site.At({0.5f, 4.6f, 0.3f}).Ellipsoid(Varied({118, 170, 104}, number, 0.08f), Vector3(1.15f), 6);
}

void AddCypress(const Site& site, int number) {
    site.Box(Wood, {-0.14f, -0.4f, -0.14f}, {0.14f, 0.9f, 0.14f}, 0)
        .Lathe(Varied({84, 132, 92}, number, 0.08f),
            {{0, 6}, {0.55f, 4.2f}, {0.85f, 1.8f}, {0.5f, 0.7f}, {0, 0.6f}}, 7);
}

// Adds groves of trees, all in one mesh.
void AddTrees(SceneNode& hills) {
    constexpr int Groves = 44;
    Building building(hills);
    const Site site(building);
    Random random(23);
    int number = 0;
    for (int grove = 0; grove < Groves; ++grove) {
        const bool isNear = grove % 3 != 0;
        const float along =
            Vehicles::RoadLength() * (static_cast<float>(grove) + random.Range(0.0f, 0.7f)) / Groves;
        const float out = isNear ? random.Range(19.0f, 40.0f) : random.Range(64.0f, 79.0f);
        const int count = random.Range(2, 5);
        for (int i = 0; i < count; ++i) {
            const Vector3 place =
                GroundAt(along + random.Range(-3.5f, 3.5f), out + random.Range(-3.5f, 3.5f));
            const float degrees = random.Range(0.0f, 360.0f);
            ++number;
            if (Distance(place, LevelGround) < LevelRadius + 8)
                continue;
            const Site foot = site.At(place, degrees);
            if (grove % 4 == 1)
                AddCypress(foot, number);
            else
                AddRoundTree(foot, number);
            if (isNear)
                foot.Solid({-0.2f, 0, -0.2f}, {0.2f, 2, 0.2f});
        }
    }
    Show(hills, "Trees", building.Outside, Paint(Color32(Color::White))).SetCastsShadows(false);
}

}

void AddHills(SceneNode& hills) {
    const Ref<Mesh> mesh = ShapeGround();
    SceneNode& ground = AddShape(hills, "Ground", mesh, Color32(Color::White), {});
    ground.Require<MeshRenderer>().SetCastsShadows(false);
    ground.Add<MeshCollider>().SetMesh(mesh);
    AddBarrier(hills);
    AddTrees(hills);
}

}
