#include "content/town/Hills.h"

#include "content/building/QuadMeshBuilder.h"
#include "content/building/Walls.h"
#include "content/town/Backslope.h"
#include "content/town/Meadow.h"
#include "content/vehicles/Road.h"
#include "engine/values/Random.h"
#include "physics/BoxCollider.h"
#include "physics/MeshCollider.h"

namespace Content {

using namespace Engine;

namespace {

// The rows of vertices of the ground's mesh, as distances outwards from the road's middle line. Those of the
// path are relative to its middle.
constexpr std::array Cuts = {11.0f, 16.0f, 20.0f, 25.0f, 30.0f, 36.0f};
constexpr std::array PathCuts = {-1.5f, -1.1f, 1.1f, 1.5f};
constexpr std::array FarCuts = {60.0f, 65.0f, 70.0f, 75.0f, 80.0f, 88.0f, 98.0f, 140.0f, 200.0f};
constexpr int Sections = 136;

constexpr Color32 FarGrass(122, 166, 112);
constexpr Color32 Sand(204, 188, 156);

float SmoothStep(float from, float to, float value) {
    const float way = InverseLerp(from, to, value);
    return way * way * (3 - 2 * way);
}

// The rows of vertices at a distance along the road.
std::vector<float> CutsAt(float along) {
    std::vector<float> cuts(Cuts.begin(), Cuts.end());
    for (const float cut : PathCuts)
        cuts.push_back(PathAt(along) + cut);
    cuts.insert(cuts.end(), FarCuts.begin(), FarCuts.end());
    return cuts;
}

// The colour of the ground: the square's green near the road, patches of other greens further out, and the
// path.
Color32 ColorAt(float along, float out) {
    const Vector3 place = GroundAt(along, out);
    const float patches = std::sin(place.x * 0.13f + 2 * std::sin(place.z * 0.05f)) *
                          std::sin(place.z * 0.11f + 1.5f * std::sin(place.x * 0.06f));
    const float light = 1 + 0.07f * patches * SmoothStep(11, 25, out);
    const Color grass = Lerp(Grass, FarGrass, SmoothStep(28, 76, out)) * Color(light, light, light);
    const float fromPath = std::abs(out - PathAt(along));
    return Lerp(grass, Sand, SmoothStep(PathCuts[3], PathCuts[2], fromPath));
}

}

float PathAt(float along) {
    const float turn = 2 * std::numbers::pi_v<float> * along / Vehicles::RoadLength();
    return 47 + 2.4f * std::sin(7 * turn) + 1.2f * std::sin(16 * turn + 1);
}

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

namespace {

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
        const std::vector<float> start = CutsAt(from);
        const std::vector<float> end = CutsAt(to);
        for (std::size_t i = 0; i + 1 < start.size(); ++i) {
            // The quad's corners as distances along the road and outwards.
            const std::array<Vector2, 4> corners{
                Vector2(from, start[i + 1]), {to, end[i + 1]}, {to, end[i]}, {from, start[i]}};
            const auto each = [&corners](const auto& valueAt) {
                return std::array{valueAt(corners[0].x, corners[0].y), valueAt(corners[1].x, corners[1].y),
                    valueAt(corners[2].x, corners[2].y), valueAt(corners[3].x, corners[3].y)};
            };
            quads.Add(each(GroundAt), each(normalAt), each(ColorAt));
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
            const Site foot = site.At(place, degrees).AsThing();
            if (grove % 4 == 1)
                AddCypress(foot, number);
            else
                AddRoundTree(foot, number);
            if (isNear)
                foot.Solid({-0.2f, 0, -0.2f}, {0.2f, 2, 0.2f});
        }
    }
    building.AddOutlines();
    Show(hills, "Trees", building.Outside, Paint(Color32(Color::White))).SetCastsShadows(false);
}

}

void AddHills(SceneNode& hills) {
    const Ref<Mesh> mesh = ShapeGround();
    SceneNode& ground = AddShape(hills, "Ground", mesh, Color32(Color::White), {});
    ground.Require<MeshRenderer>().SetCastsShadows(false);
    ground.SetLayer(HillsLayer);
    ground.Add<MeshCollider>().SetMesh(mesh);
    AddBarrier(hills);
    AddTrees(hills);
    AddMeadow(hills.AddChild("Meadow"));
}

}
