#include "content/parcels/Lighthouse.h"

#include "content/building/Furniture.h"
#include "content/building/Walls.h"
#include "content/toolkit/Look.h"
#include "engine/core/Clock.h"
#include "engine/graphics/BuiltInShaders.h"

namespace Content::Parcels {

using namespace Engine;
using namespace Tone;

namespace {

constexpr float Foot = 0.9f;
constexpr float Gallery = 15;
constexpr float LowRadius = 2.3f;
constexpr float HighRadius = 1.45f;
constexpr Color32 Red(206, 84, 70);
constexpr Color32 Dark(70, 62, 72);
constexpr Color32 Light(255, 232, 160);

// The tower's radius at a height.
float RadiusAt(float height) {
    return Lerp(LowRadius, HighRadius, (height - Foot) / (Gallery - Foot));
}

void AddRocks(const Site& site) {
    site.Cylinder(Stone, 4.2f, -0.5f, Foot - 0.3f, 0.3f, 18)
        .Cylinder({204, 198, 188}, 3.3f, 0, Foot, 0.12f, 22);
    site.SolidCylinder(4, -0.5f, Foot - 0.3f).SolidCylinder(3.2f, 0, Foot);
    for (int i = 0; i < 11; ++i) {
        const auto number = static_cast<float>(i);
        const float degrees = 30 + 30 * number;
        const float size = 0.6f + 0.35f * std::abs(std::sin(number * 2.3f));
        const Site rock = site.At({0, 0, 0}, degrees).At({0, 0.1f, -4}, 40 * number);
        rock.Ellipsoid(Varied({170, 164, 158}, i, 0.12f), {size, size * 0.8f, size * 0.9f}, 7)
            .SolidCylinder(0.75f * size, -0.5f, 0.6f * size);
    }
    // Slightly above the terrace, into which it reaches.
    site.SolidBox({214, 208, 196}, {-0.9f, 0, -4.1f}, {0.9f, Foot + 0.01f, -2.8f}, 0.03f);
    AddSteps(site.At({0, Foot, -4.1f}), {214, 208, 196}, 1.8f, Foot, 5, 0.36f);
}

void AddTower(const Site& site) {
    constexpr int Bands = 7;
    constexpr float Band = (Gallery - Foot) / Bands;
    for (int i = 0; i < Bands; ++i) {
        const float low = Foot + Band * static_cast<float>(i);
        const float high = low + Band;
        site.Lathe(i % 2 == 0 ? White : Red,
            {{RadiusAt(high), high}, {RadiusAt(high), high}, {RadiusAt(low), low}, {RadiusAt(low), low}}, 28);
    }
    // The door and the windows of the staircase.
    const float front = -RadiusAt(Foot + 1);
    site.Box(White, {-0.72f, Foot, front - 0.14f}, {0.72f, Foot + 2.24f, front + 0.5f}, 0.04f)
        .Box(Dusk, {-0.56f, Foot, front - 0.2f}, {0.56f, Foot + 2.08f, front + 0.4f}, 0.03f)
        .Box(Light, {-0.26f, Foot + 1.4f, front - 0.23f}, {0.26f, Foot + 1.85f, front + 0.3f}, 0.03f)
        .At({0.38f, Foot + 1, front - 0.24f})
        .Ellipsoid(Mustard, Vector3(0.05f));
    for (const auto& [height, degrees] :
        {std::pair(5.4f, 0.0f), {8.6f, 120.0f}, {8.6f, -60.0f}, {11.8f, 0.0f}}) {
        const Site window = site.At({0, height, 0}, degrees).At({0, 0, -RadiusAt(height)});
        window.Box(White, {-0.42f, -0.6f, -0.1f}, {0.42f, 0.6f, 0.3f}, 0.04f)
            .Box(Glass, {-0.3f, -0.48f, -0.14f}, {0.3f, 0.48f, 0.3f}, 0.02f);
    }
    site.SolidCylinder(RadiusAt(Foot + 1), 0, Gallery, WallLayer)
        .Solid({-0.72f, Foot, front - 0.2f}, {0.72f, Foot + 2.24f, 0}, WallLayer);
}

// Adds the gallery with its railing, the panes around the lamp, and the roof.
void AddLantern(const Site& site) {
    site.Lathe(Dark,
        {{1.5f, Gallery + 0.3f}, {2.15f, Gallery + 0.3f}, {2.15f, Gallery + 0.3f}, {2.15f, Gallery + 0.1f},
            {2.15f, Gallery + 0.1f}, {1.4f, Gallery - 0.5f}},
        28);
    constexpr int Posts = 14;
    for (int i = 0; i < Posts; ++i)
        site.At({0, Gallery + 0.3f, 0}, 360.0f / Posts * static_cast<float>(i))
            .At({0, 0, -2.02f})
            .Cylinder(White, 0.035f, 0, 0.9f, 0.01f, 6);
    for (const float height : {0.5f, 0.92f})
        site.Lathe(White,
            {{1.99f, Gallery + 0.34f + height}, {2.06f, Gallery + 0.34f + height},
                {2.06f, Gallery + 0.28f + height}, {1.99f, Gallery + 0.28f + height}},
            28);
    site.Cylinder(White, 1.05f, Gallery + 0.3f, Gallery + 0.8f, 0.04f, 20);
    for (int i = 0; i < 8; ++i)
        site.At({0, Gallery + 0.8f, 0}, 45 * static_cast<float>(i))
            .At({0, 0, -0.98f})
            .Cylinder(Dark, 0.05f, 0, 1.5f, 0.01f, 6);
    site.Lathe(Red,
        {{0.02f, Gallery + 3.5f}, {0.4f, Gallery + 3.2f}, {1.3f, Gallery + 2.35f}, {1.3f, Gallery + 2.35f},
            {1.3f, Gallery + 2.25f}, {1.3f, Gallery + 2.25f}, {0.1f, Gallery + 2.25f}},
        24);
    site.At({0, Gallery + 3.6f, 0}).Ellipsoid(Mustard, Vector3(0.2f));
}

void AddKeepersHouse(const Site& site) {
    constexpr float Width = 3.4f;
    constexpr float Depth = 3;
    constexpr float Height = 2.5f;
    site.Box({236, 228, 212}, {-Width / 2, 0, -Depth / 2}, {Width / 2, Height, Depth / 2}, 0.04f)
        .Solid({-Width / 2, 0, -Depth / 2}, {Width / 2, Height, Depth / 2}, WallLayer);
    const float x = Width / 2 + 0.25f;
    const float z = Depth / 2 + 0.3f;
    site.Hexahedron(Dusk,
        {Vector3(-x, Height, -z), {x, Height, -z}, {-x, Height + 1.5f, -0.06f}, {x, Height + 1.5f, -0.06f},
            {-x, Height, z}, {x, Height, z}, {-x, Height + 1.5f, 0.06f}, {x, Height + 1.5f, 0.06f}},
        0.04f);
    site.Box({196, 120, 96}, {0.7f, Height + 0.4f, 0.1f}, {1.25f, Height + 1.9f, 0.6f}, 0.03f);
    for (const float side : {-0.9f, 0.9f})
        AddBlindWindow(site.At({0, 0, -Depth / 2}), {side - 0.4f, 0.95f, 0.8f, 1},
            {.Shutters = Dusk, .HasFlowers = true});
}

// Rotates its object about the y axis at a constant speed.
class Turning final : public Component {
public:
    float _degreesPerSecond = 0;

    void OnFrame() override {
        _degrees = std::fmod(_degrees + _degreesPerSecond * Clock::FrameDuration(), 360.0f);
        Transform().SetLocalEuler({0, _degrees, 0});
    }

private:
    float _degrees = 0;
};

// Adds the lamp with two rotating beams, which fade out with the distance.
void AddBeams(SceneNode& lighthouse) {
    constexpr float Length = 26;
    SceneNode& lamp = lighthouse.AddChild("Lamp");
    lamp.Transform().SetLocalPosition({0, Gallery + 1.5f, 0});
    lamp.Add<Turning>()._degreesPerSecond = 24;
    const auto material = Make<Material>(Part<BuiltInShaders>().Unlit());
    material->SetMainColor(Color(Light));
    auto& bulb = AddShape(lamp, "Bulb", Part<Primitives>().Sphere(), Light, {{}, Vector3(0.9f, 1.2f, 0.9f)});
    bulb.Require<MeshRenderer>().SetSharedMaterial(material);

    constexpr int Sides = 12;
    std::vector<Vector3> positions;
    std::vector<Color32> colors;
    Mesh::Indices indices;
    for (const float way : {-1.0f, 1.0f}) {
        const auto first = static_cast<std::uint32_t>(positions.size());
        for (int i = 0; i <= Sides; ++i) {
            const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / Sides;
            const Vector3 out(0, std::sin(angle), std::cos(angle));
            positions.push_back(out * 0.3f);
            positions.push_back(out * 1.9f + Axis::Right * (way * Length));
            colors.emplace_back(255, 244, 200, 110);
            colors.emplace_back(255, 244, 200, 0);
        }
        for (std::uint32_t i = first; i < first + 2 * Sides; i += 2) {
            for (const std::uint32_t corner : {i, i + 1, i + 2, i + 2, i + 1, i + 3})
                indices.push_back(corner);
        }
    }
    const std::size_t count = positions.size();
    const auto mesh = Make<Mesh>(std::move(positions), std::vector<Vector3>(count, Axis::Up),
        std::vector<Vector2>(count), std::move(indices));
    mesh->SetColors(std::move(colors));
    const auto glow = Make<Material>(Part<BuiltInShaders>().Unlit());
    glow->SetBlending(Blending::Transparent);
    auto& beams = lamp.AddChild("Beams").Add<MeshRenderer>();
    beams.SetMesh(mesh);
    beams.SetSharedMaterial(glow);
    beams.SetCastsShadows(false);
}

}

void BuildLighthouse(SceneNode& lighthouse) {
    Building building(lighthouse);
    const Site site(building);
    AddRocks(site);
    const Site tower = site.AsThing();
    AddTower(tower);
    AddLantern(tower);
    AddKeepersHouse(site.At({5.6f, 0, 1.4f}, -14).AsThing());
    AddBush(site.At({3.4f, 0, -3.4f}), 1, 3);
    AddFlowerBed(site.At({5.2f, 0, -1.2f}, -14), 2.6f, 4);
    building.Finish();
    AddBeams(lighthouse);
}

}
