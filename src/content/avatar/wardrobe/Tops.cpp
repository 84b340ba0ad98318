#include "content/avatar/wardrobe/Clothes.h"
#include "content/avatar/wardrobe/Tailoring.h"

namespace Content::Avatar {

using namespace Engine;
using namespace Sculpting;
using AvatarAssembly::Recipe;

namespace {

Recipe MakeShirt(const SculptedMesh& mesh, const Shirt& shirt) {
    const auto belowWaist = [](const Vector3& point) {
        return std::max(point.y - TrunkStart, -ArmRegion(point));
    };
    const Halves halves = Cut(mesh, belowWaist);
    return {{MakePiece(halves.Outside), MakePiece(halves.Inside, Region::ShirtHem)}, HiddenBy(shirt)};
}

Recipe MakeTee() {
    const Shirt shirt;
    SculptedMesh mesh = Sew(shirt, Dye::Coral);
    return MakeShirt(mesh, shirt);
}

Recipe MakeStripedShirt() {
    const Shirt shirt{.Thickness = 0.032f, .Sleeves = 0.53f};
    SculptedMesh mesh = Sew(shirt, Dye::Cream);
    const auto place = [](const Vector3& point) {
        return ArmRegion(point) < 0 ? DistanceAlongArm(point) + 0.03f : 1.45f - point.y;
    };
    mesh = Striped(std::move(mesh), place, 0.11f, 0.045f, Dye::Denim);
    return MakeShirt(mesh, shirt);
}

Recipe MakeHoodie() {
    const Shirt shirt{.Thickness = 0.042f, .Sleeves = 0.53f, .Hem = 0.9f, .Neckline = 0.115f};
    SculptedMesh mesh = Sew(shirt, Dye::Leaf);
    const Field hood = Union(Capsule({-0.09f, 1.49f, -0.08f}, 0.055f, {0, 1.45f, -0.16f}, 0.065f),
        Capsule({0, 1.45f, -0.16f}, 0.065f, {0.09f, 1.49f, -0.08f}, 0.055f));
    const auto all = [](const Vector3&) { return -1.0f; };
    mesh.Add(Sew(hood, all, {{0, 1.47f, -0.12f}, {0.2f, 0.12f, 0.14f}}, Dye::Leaf, 0.024f));
    mesh.Add(Sew(Ellipsoid({0, 1.03f, 0.185f}, {0.12f, 0.07f, 0.02f}), all,
        {{0, 1.03f, 0.185f}, {0.16f, 0.11f, 0.05f}}, Dye::Leaf, 0.02f));
    return MakeShirt(mesh, shirt);
}

Recipe MakeVest() {
    const Shirt shirt{.Thickness = 0.028f, .Sleeves = 0.02f, .Neckline = 0.115f};
    return MakeShirt(Sew(shirt, Dye::Sky), shirt);
}

Recipe MakeJumper() {
    const Shirt shirt{.Thickness = 0.04f, .Sleeves = 0.52f, .Hem = 0.92f, .Neckline = 0.1f};
    SculptedMesh mesh = Sew(shirt, Dye::Mustard);
    const auto place = [](const Vector3& point) { return ArmRegion(point) < 0 ? -1.0f : 1.27f - point.y; };
    return MakeShirt(Striped(std::move(mesh), place, 1, 0.05f, Dye::Brick), shirt);
}

// A knee-length raincoat with a belt, wide enough for the clothes below it.
Recipe MakeRaincoat() {
    constexpr float Waist = 1;
    constexpr float Hem = 0.6f;
    const Shirt shirt{.Thickness = 0.048f,
        .Sleeves = 0.54f,
        .Hem = Waist - 0.02f,
        .SleeveWidth = 0.024f,
        .HemWidth = 0,
        .Neckline = 0.1f};
    const Field hips = Offset(Union(Body().Trunk, Body().Legs, 0.05f), 0.05f);
    const auto bell = [](const Vector3& point) {
        const float flare = SmoothStep(1.04f, Hem, point.y);
        const Vector2 radii(0.24f + 0.155f * flare, 0.2f + (point.z > 0 ? 0.045f : 0.11f) * flare);
        return std::max((Length(Vector2(point.x, point.z) / radii) - 1) * radii.y, point.y - 1.06f);
    };
    const Field skirt = Union(hips, bell, 0.03f);
    const Bounds box = Bounds::Between({-0.47f, Hem - 0.08f, -0.44f}, {0.47f, 1.12f, 0.44f});
    const auto belt = [](const Vector3& point) {
        return std::max(std::abs(point.y - Waist + 0.006f) - 0.042f, -ArmRegion(point));
    };
    SculptedMesh top = Painted(Sew(shirt, Dye::Mustard), belt, Dye::Denim);
    SculptedMesh front = Painted(
        Lined(Sew(skirt, HeightSlice(Hem, Waist + 0.01f), box, Dye::Mustard), HeightSlice(0, Hem + 0.2f)),
        belt, Dye::Denim);
    const Vector3 neck(0, 1.478f, 0.012f);
    const auto all = [](const Vector3&) { return -1.0f; };
    top.Add(Sew(Torus(neck, 0.122f, 0.033f), all, {neck, {0.19f, 0.06f, 0.19f}}, Dye::Mustard, 0.02f));
    // The buttons lie on the surface of the cloth.
    for (const float height : {1.33f, 1.22f, 1.11f, 0.87f, 0.75f}) {
        for (const float side : {-0.05f, 0.05f}) {
            Vector3 place(side, height, 0.5f);
            while (skirt(place) > 0.004f)
                place.z -= 0.004f;
            SculptedMesh button =
                Polygonize(Ellipsoid(place, {0.02f, 0.02f, 0.012f}), {place, Vector3(0.03f)}, 0.01f);
            front.Add(button.Paint(Dye::Denim));
        }
    }
    std::vector<std::string> hidden = HiddenBy(shirt);
    hidden.emplace_back(Region::Hips);
    return {{MakePiece(top), MakePiece(Hanging(front), Region::CoatFront)}, hidden};
}

// An apron over all other clothes: a bib on two straps that cross the back, and a wide skirt.
Recipe MakeApron() {
    const Field body = Union(Body().Trunk, Body().Legs, 0.05f);
    const auto skirt = [](const Vector3& point) {
        const float flare = SmoothStep(1.02f, 0.62f, point.y);
        const Vector2 radii(0.27f + 0.06f * flare, 0.215f + 0.06f * flare);
        return std::max((Length(Vector2(point.x, point.z) / radii) - 1) * radii.y, point.y - 1.06f);
    };
    const auto extent = [](const Vector3& point) {
        const float bib = std::max({1 - point.y, point.y - 1.35f, std::abs(point.x) - 0.135f, -point.z});
        const float front = std::max({0.64f - point.y, point.y - 1.03f, 0.02f - point.z});
        return std::min(bib, front);
    };
    // The belt and the straps lie on the thickest shirt.
    const Field shirt = Union(body, Body().Arms, 0.06f);
    const auto ribbons = [&shirt](const Vector3& point) {
        const bool isInFront = point.z > 0.04f;
        const float fromBelt = isInFront ? 1.0f : std::abs(point.y - 1.005f);
        const float fromStrap =
            Length(Vector2(std::abs(point.x) - 0.112f, std::max((isInFront ? 1.34f : 1.0f) - point.y, 0.0f)));
        return Length(Vector2(std::min(fromBelt, fromStrap), (shirt(point) - 0.05f) * 1.6f)) - 0.026f;
    };
    const Bounds box = Bounds::Between({-0.4f, 0.54f, -0.34f}, {0.4f, 1.6f, 0.36f});
    SculptedMesh mesh = Sew(Union(Offset(body, 0.056f), skirt, 0.03f), extent, box, Dye::Teal);
    mesh.Add(Polygonize(ribbons, box, 0.018f, 0.005f).Paint(Dye::Teal));
    const Field pocket = RoundedBox({0, 0.86f, 0.25f}, {0.1f, 0.06f, 0.2f}, 0.02f);
    return {{MakePiece(Hanging(Painted(mesh, pocket, Dye::Cream)))}, {Region::CoatFront}};
}

}

void AddTops(AvatarAssembly::Wardrobe& wardrobe) {
    wardrobe.AddRecipe("Tee", MakeTee);
    wardrobe.AddRecipe("StripedShirt", MakeStripedShirt);
    wardrobe.AddRecipe("Hoodie", MakeHoodie);
    wardrobe.AddRecipe("Vest", MakeVest);
    wardrobe.AddRecipe("Jumper", MakeJumper);
    wardrobe.AddRecipe("Raincoat", MakeRaincoat);
    wardrobe.AddRecipe("Apron", MakeApron);
}

}
