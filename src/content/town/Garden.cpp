#include "content/town/Garden.h"

#include "content/building/Furniture.h"
#include "content/building/Walls.h"

namespace Content {

using namespace Engine;

namespace {

void AddWildBush(const Site& site, int number, float size) {
    site.At({0, 0.36f * size, 0})
        .Ellipsoid(Varied(Leaves, number, 0.1f), Vector3(0.72f, 0.6f, 0.66f) * size, 10);
    site.At({0.55f * size, 0.22f * size, 0.12f * size})
        .Ellipsoid(Varied({118, 170, 104}, number, 0.08f), Vector3(0.48f, 0.42f, 0.46f) * size, 8);
    site.Solid(Vector3(-0.4f, 0, -0.35f) * size, Vector3(0.5f, 0.7f, 0.35f) * size);
}

void AddFlowers(const Site& site, int number) {
    constexpr std::array Petals = {
        Color32(226, 92, 92), Color32(248, 196, 92), Color32(244, 240, 232), Color32(222, 128, 170)};
    for (int i = 0; i < 5; ++i) {
        const Site flower = site.At({}, 72.0f * static_cast<float>(i)).At({0, 0, i % 2 == 0 ? 0.16f : 0.34f});
        const float height = 0.2f + 0.05f * static_cast<float>(i % 3);
        flower.Box(Leaves, {-0.015f, 0, -0.015f}, {0.015f, height, 0.015f}, 0)
            .At({0, height, 0})
            .Ellipsoid(
                Petals[static_cast<std::size_t>(number + i / 3) % Petals.size()], {0.08f, 0.05f, 0.08f}, 6);
    }
}

// Plants around the pond leave two gaps: towards the square and towards the meadow beyond.
void AddPondside(const Site& pond) {
    constexpr float Radius = 5.3f;
    int number = 0;
    for (const float degrees :
        {42.0f, 62.0f, 96.0f, 128.0f, 146.0f, 214.0f, 236.0f, 262.0f, 300.0f, 318.0f}) {
        ++number;
        const float out = number % 2 == 0 ? 0.7f : 0;
        AddWildBush(pond.At({}, degrees).At({0, 0, Radius + out}, 70.0f * static_cast<float>(number)), number,
            number % 3 == 0 ? 1.25f : 0.95f);
    }
    for (const float degrees :
        {34.0f, 52.0f, 78.0f, 86.0f, 112.0f, 137.0f, 225.0f, 248.0f, 276.0f, 288.0f, 309.0f, 326.0f})
        AddFlowers(pond.At({}, degrees).At({0, 0, Radius - 0.3f}), ++number);
}

void AddTelescope(const Site& place) {
    const Site site = place.AsThing();
    constexpr Color32 Brass(214, 168, 84);
    constexpr Color32 Steel(84, 96, 108);
    site.Cylinder(Steel, 0.16f, 0, 0.06f).Cylinder(Steel, 0.05f, 0, 1.1f, 0.01f, 10);
    const Site tube = site.At({0, 1.2f, 0}).Tilted({84, 0, 0});
    tube.Cylinder(Steel, 0.1f, -0.3f, 0.34f, 0.02f).Cylinder(Brass, 0.125f, 0.3f, 0.42f, 0.02f);
    tube.Cylinder(Brass, 0.07f, -0.42f, -0.28f, 0.02f);
    site.Solid({-0.12f, 0, -0.12f}, {0.12f, 1.3f, 0.12f});
}

// A round platform with a railing and a telescope, from which one sees the pond, the road and the hills. Its
// steps lead to -z.
void AddLookout(const Site& site) {
    constexpr float Height = 1.2f;
    constexpr float Radius = 2.5f;
    constexpr int Sides = 8;
    const float reach = Radius - 0.22f;
    const float side = 2 * reach * std::tan(std::numbers::pi_v<float> / Sides);
    SceneNode& floor = site.AddNode("Lookout");
    const Ref<Mesh>& disc = Part<Primitives>().Cylinder();
    MakeSolid(AddShape(floor, "Base", disc, Stone,
        {{0, Height / 2 - 0.04f, 0}, {2 * Radius - 0.2f, Height - 0.08f, 2 * Radius - 0.2f}}));
    MakeSolid(
        AddShape(floor, "Floor", disc, Paving, {{0, Height - 0.06f, 0}, {2 * Radius, 0.12f, 2 * Radius}}));
    const Site top = site.At({0, Height, 0});
    for (int i = 1; i < Sides; ++i)
        AddRailing(top.At({}, 360.0f / Sides * static_cast<float>(i)).At({-side / 2, 0, -reach}), side);
    AddSteps(top.At({0, 0, -Radius + 0.08f}), Stone, side - 0.1f, Height, 7, 0.34f);
    AddTelescope(top.At({0, 0, reach - 0.6f}));
}

}

void AddGarden(SceneNode& garden) {
    Building building(garden);
    const Site site(building);
    AddPondside(site.At({-2, 0, -22}));
    AddLookout(site.At({-12.5f, 0, -19}, 220));
    AddStreetLamp(site.At(PondLamp));
    int number = 40;
    for (const Vector3& place : {Vector3(-9.2f, 0, -21.8f), {-16, 0, -17.2f}, {10.5f, 0, -14.5f},
             {11.8f, 0, -13.6f}, {13.5f, 0, -24}, {14.9f, 0, -23.2f}, {13.9f, 0, -25.3f}}) {
        ++number;
        AddWildBush(site.At(place, 50.0f * static_cast<float>(number)), number, number % 2 == 0 ? 1.3f : 1);
    }
    building.Finish();
}

}
