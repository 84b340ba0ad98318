#include "content/town/Meadow.h"

#include "content/building/QuadMeshBuilder.h"
#include "content/building/Walls.h"
#include "content/town/Hills.h"
#include "content/vehicles/Road.h"
#include "engine/values/Random.h"

namespace Content {

using namespace Engine;

namespace {

constexpr std::array Petals = {
    Color32(244, 240, 232), Color32(248, 204, 92), Color32(226, 98, 88), Color32(196, 158, 214)};

// --- Grass and flowers ---

// A ring of three leaves or petals around a point.
struct Whorl {
    float Height;
    float LowRadius;
    float HighRadius;
    float LowWidth;
    float HighWidth;
    Color32 LowColor;
    Color32 HighColor;
};

void Add(QuadMeshBuilder& quads, const Vector3& foot, float degrees, const Whorl& whorl) {
    for (const float turn : {0.0f, 120.0f, 240.0f}) {
        const Quaternion way = AngleAxis(degrees + turn, Axis::Up);
        const Vector3 aside = way * Axis::Right;
        const Vector3 low = foot + way * Axis::Forward * whorl.LowRadius;
        const Vector3 high = foot + way * Axis::Forward * whorl.HighRadius + Axis::Up * whorl.Height;
        // All normals point up, so that the leaves are lit like the ground.
        quads.Add({low + aside * whorl.LowWidth, high + aside * whorl.HighWidth,
                      high - aside * whorl.HighWidth, low - aside * whorl.LowWidth},
            {Axis::Up, Axis::Up, Axis::Up, Axis::Up},
            {whorl.LowColor, whorl.HighColor, whorl.HighColor, whorl.LowColor});
    }
}

// Adds a patch of grass with a few flowers of one colour, or with none.
void AddPatch(QuadMeshBuilder& quads, float along, float out, Random& random) {
    constexpr float Radius = 2;
    const int tufts = random.Range(3, 7);
    const int flowers = random.Range(0, 3) == 0 ? 0 : random.Range(1, 4);
    const Color32 petals = random.Pick(Petals);
    for (int i = 0; i < tufts; ++i) {
        const Vector3 foot =
            GroundAt(along + random.Range(-Radius, Radius), out + random.Range(-Radius, Radius));
        const float size = random.Range(1.1f, 1.8f);
        const float degrees = random.Range(0.0f, 120.0f);
        const Color32 tips = Lerp(Color32(148, 188, 104), Color32(180, 206, 122), random.Range(0.0f, 1.0f));
        Add(quads, foot - Axis::Up * 0.02f, degrees,
            {0.3f * size, 0.03f, 0.13f * size, 0.06f, 0, {116, 162, 92}, tips});
        if (i < flowers)
            Add(quads, foot + Axis::Up * 0.25f * size, degrees,
                {0.07f, 0.015f, 0.07f, 0.03f, 0.06f, Lerp(petals, Color32(196, 150, 70), 0.4f), petals});
    }
}

// Grass in several meshes around the town, so that only those in view are drawn.
void AddGrass(SceneNode& meadow) {
    constexpr int Sectors = 28;
    constexpr int Patches = 22;
    const float width = Vehicles::RoadLength() / Sectors;
    Random random(31);
    for (int sector = 0; sector < Sectors; ++sector) {
        const float start = width * static_cast<float>(sector);
        QuadMeshBuilder quads;
        for (int patch = 0; patch < Patches; ++patch) {
            const float out = 15 + 62 * (static_cast<float>(patch) + random.Range(0.0f, 1.0f)) / Patches;
            // Outside the road's bends a sector is wider, and needs more patches.
            const long count =
                std::lround(Distance(GroundAt(start, out), GroundAt(start + width, out)) / width);
            for (long i = 0; i < count; ++i) {
                const float share =
                    (static_cast<float>(i) + random.Range(0.0f, 1.0f)) / static_cast<float>(count);
                const float along = start + width * share;
                const bool isOnPath = std::abs(out - PathAt(along)) < 4;
                if (!isOnPath && Distance(GroundAt(along, out), LevelGround) > LevelRadius + 5)
                    AddPatch(quads, along, out, random);
            }
        }
        SceneNode& grass = AddShape(meadow, "Grass", quads.Finish(), Color32(Color::White), {});
        grass.Require<MeshRenderer>().SetCastsShadows(false);
        grass.SetLayer(SmallThingsLayer);
    }
}

// --- Fences ---

// Adds a fence of two rails along a part of the path.
void AddFence(SceneNode& meadow, float along) {
    constexpr int Spans = 7;
    constexpr float Step = 1.9f;
    constexpr float FromPath = 3;
    Building building(meadow);
    const Site site(building);
    const auto postAt = [&](int post) {
        const float place = along + Step * static_cast<float>(post);
        return GroundAt(place, PathAt(place) + FromPath);
    };
    for (int i = 0; i <= Spans; ++i) {
        const Vector3 foot = postAt(i);
        const Vector3 way = postAt(i + 1) - foot;
        const Site post = site.At(foot, std::atan2(way.x, way.z) * RadiansToDegrees);
        post.Box(Wood, {-0.07f, -0.2f, -0.07f}, {0.07f, 1, 0.07f}, 0);
        if (i == Spans)
            continue;
        const float length = Length(Vector2(way.x, way.z));
        for (const float height : {0.42f, 0.76f}) {
            MeshBuilder::Corners rail;
            for (std::size_t corner = 0; corner < rail.size(); ++corner)
                rail[corner] = {(corner & 1) != 0 ? 0.1f : 0.06f,
                    height + ((corner & 2) != 0 ? 0.12f : 0) + ((corner & 4) != 0 ? way.y : 0),
                    (corner & 4) != 0 ? length + 0.1f : -0.1f};
            post.Hexahedron(Varied(Wood, i, 0.08f), rail, 0);
        }
        const float top = 1 + std::max(way.y, 0.0f);
        post.Solid({-0.08f, std::min(way.y, 0.0f), 0}, {0.1f, top, length});
        // A car that comes uphill would slide onto the fence and stay there, with its wheels in the air.
        post.Solid({-0.08f, top, 0}, {0.1f, top + 2, length}, UntouchableLayer);
    }
    building.Finish();
}

}

void AddMeadow(SceneNode& meadow) {
    constexpr int Fences = 9;
    AddGrass(meadow);
    for (int i = 0; i < Fences; ++i)
        AddFence(meadow.AddChild("Fence"), Vehicles::RoadLength() * (static_cast<float>(i) + 0.35f) / Fences);
}

}
