#include "content/avatar/wardrobe/Clothes.h"
#include "content/avatar/wardrobe/Tailoring.h"

namespace Content::Avatar {

using namespace Engine;
using namespace Sculpting;
using AvatarAssembly::Recipe;

namespace {

constexpr Bounds AroundHead = {{0, 2.05f, 0}, {0.56f, 0.5f, 0.6f}};
constexpr float HatThickness = 0.08f;

// The half space above a hat's rim. The rim is higher in front, where the brows move, and a little lower than
// the line down to which hats hide the hair.
Field AboveBrim(float lower = 0.05f) {
    return HalfSpace({0, 2.0f - lower, 0}, Normalized(Vector3(0, -1, 0.42f)));
}

SculptedMesh OnHead(SculptedMesh mesh) {
    for (SculptedMesh::Vertex& vertex : mesh.Vertices)
        vertex.Weights = WeightedTo(Bone::Head);
    return mesh;
}

SculptedMesh Solid(const Field& shape, const Bounds& box, const Color& color, float size = 0.02f) {
    SculptedMesh mesh = Polygonize(shape, box, size);
    BakeOcclusion(mesh, Union(shape, Body().Whole));
    return std::move(mesh.Paint([&](const SculptedMesh::Vertex& vertex) { return vertex.Color * color; }));
}

// A band around the head, parallel to the hat's rim.
Field Band(float height, float width, float thickness) {
    const Field head = Offset(Body().Head, HatThickness + thickness);
    const Field low = AboveBrim(height + width);
    const Field high = AboveBrim(height);
    return Intersect(head, [=](const Vector3& point) { return std::max(low(point), -high(point)); }, 0.02f);
}

constexpr Bounds AroundBrim = {{0, 1.95f, -0.05f}, {0.58f, 0.36f, 0.63f}};

// A brim with this outline, as seen from above. At the head it follows the hat's rim; farther out it falls by
// `slope`.
template <class F>
Field Brim(const F& outline, float thickness, float slope) {
    return [=](const Vector3& point) {
        constexpr float Rounding = 0.016f;
        constexpr float HeadRadius = 0.36f;
        const float distance = Length(Vector2(point.x, point.z));
        const float tilt = 0.42f * point.z * std::min(HeadRadius / std::max(distance, HeadRadius), 1.0f);
        const float height = 1.975f + tilt - slope * std::max(distance - HeadRadius, 0.0f);
        const Vector2 beyond =
            Vector2(outline(point), std::abs(point.y - height) * 0.85f - thickness) + Rounding;
        return Length(glm::max(beyond, Vector2(0))) + std::min(std::max(beyond.x, beyond.y), 0.0f) - Rounding;
    };
}

// A hat with a part that swings on a bone of its own at `root`. `shareAt` gives the weight of that bone for a
// point.
template <class F>
Recipe MakeBobbleHat(
    const SculptedMesh& hat, const SculptedMesh& bobble, const Vector3& root, const F& shareAt) {
    AvatarAssembly::Piece swinging = MakePiece(OnHead(bobble));
    const auto bone = static_cast<std::uint16_t>(swinging.Bones.size());
    for (std::size_t i = 0; i < swinging.Weights.size(); ++i) {
        const float share = shareAt(swinging.Positions[i]);
        swinging.Weights[i] = {{bone, static_cast<std::uint16_t>(Number(Bone::Head))}, {share, 1 - share}};
    }
    swinging.Bones.emplace_back("Bobble");
    swinging.BindPoses.push_back(glm::inverse(PlacementMatrix(root, Quaternion(1, 0, 0, 0), Vector3(1))));
    return {{MakePiece(OnHead(hat)), swinging}, {Region::Crown},
        {{"Bobble", std::string(NameOf(Bone::Head)), {root - BindPointOf(Bone::Head)}}}};
}

Recipe MakeBeanie() {
    SculptedMesh hat = Sew(Offset(Body().Head, HatThickness), AboveBrim(), AroundHead, Dye::Teal);
    hat.Add(Solid(Band(-0.04f, 0.09f, 0.018f), AroundHead, Dye::Cream));
    const Vector3 root(0, 2.3f, -0.02f);
    const SculptedMesh bobble = Solid(Sphere(root + Vector3(0, 0.09f, 0), 0.085f),
        {root + Vector3(0, 0.09f, 0), Vector3(0.12f)}, Dye::Cream);
    return MakeBobbleHat(hat, bobble, root, [](const Vector3&) { return 1.0f; });
}

// A nightcap whose long tip hangs down on one side.
Recipe MakeNightcap() {
    constexpr std::array<Vector3, 5> Way{{{0, 2.24f, -0.02f}, {0.07f, 2.44f, -0.05f}, {0.21f, 2.49f, -0.09f},
        {0.335f, 2.38f, -0.12f}, {0.385f, 2.2f, -0.13f}}};
    constexpr std::array Widths{0.2f, 0.125f, 0.085f, 0.058f, 0.036f};
    std::vector<Field> parts{Offset(Body().Head, HatThickness)};
    for (std::size_t i = 0; i + 1 < Way.size(); ++i)
        parts.push_back(Capsule(Way[i], Widths[i], Way[i + 1], Widths[i + 1]));
    const Field cloth = Union(std::move(parts), 0.05f);
    const Bounds box = Bounds::Between({-0.5f, 1.84f, -0.5f}, {0.56f, 2.66f, 0.5f});
    SculptedMesh hat = Sew(cloth, AboveBrim(), box, Dye::Sky);
    const auto along = [](const Vector3& point) { return point.y - 0.85f * std::max(point.x, 0.0f) + 0.02f; };
    hat = Striped(std::move(hat), along, 0.11f, 0.045f, Dye::Cream);
    hat.Add(Solid(Band(-0.04f, 0.09f, 0.022f), AroundHead, Dye::Cream));
    const Vector3 end = Way.back() - Vector3(-0.004f, 0.06f, 0);
    const SculptedMesh bobble = Solid(Sphere(end, 0.068f), {end, Vector3(0.1f)}, Dye::Cream);
    return MakeBobbleHat(hat, bobble, Way.back(), [](const Vector3&) { return 1.0f; });
}

// A rain hat with a brim that is longer at the back.
Recipe MakeSouwester() {
    SculptedMesh hat = Sew(Offset(Body().Head, HatThickness), AboveBrim(), AroundHead, Dye::Mustard);
    const auto outline = [](const Vector3& point) {
        const float z = point.z < 0 ? point.z * 0.78f : point.z;
        return Length(Vector2(point.x * 1.06f, z)) - 0.47f;
    };
    // The brim slopes down all around.
    hat.Add(Solid(Brim(outline, 0.022f, 0.4f), AroundBrim, Dye::Mustard, 0.018f));
    hat.Add(Solid(Band(-0.085f, 0.05f, 0.012f), AroundHead, Dye::Denim));
    return {{MakePiece(OnHead(hat))}, {Region::Crown}};
}

Recipe MakeCap() {
    SculptedMesh hat = Sew(Offset(Body().Head, HatThickness), AboveBrim(), AroundHead, Dye::Coral);
    // As thick at its edge as in the middle: a thinner edge would get dark spots.
    const auto outline = [](const Vector3& point) {
        return (Length(Vector2(point.x / 0.27f, (point.z - 0.27f) / 0.25f)) - 1) * 0.25f;
    };
    const Field peak =
        Intersect(Extruded(outline, 2.07f, 2.11f, 0.016f), HalfSpace({0, 0, 0.2f}, {0, 0, -1}), 0.02f);
    hat.Add(Solid(peak, {{0, 2.11f, 0.38f}, {0.3f, 0.08f, 0.22f}}, Dye::Cream));
    // Fills the space between the rim and the head.
    hat.Add(Solid(Band(0.0f, 0.055f, 0.012f), AroundHead, Dye::Coral, 0.014f));
    hat.Add(Solid(Ellipsoid({0, 2.325f, -0.015f}, {0.03f, 0.016f, 0.03f}),
        {{0, 2.325f, -0.015f}, Vector3(0.05f)}, Dye::Cream, 0.012f));
    return {{MakePiece(OnHead(hat))}, {Region::Crown}};
}

Recipe MakeStrawHat() {
    SculptedMesh hat = Sew(Offset(Body().Head, HatThickness), AboveBrim(), AroundHead, Dye::Sand);
    const auto wide = [](const Vector3& point) { return Length(Vector2(point.x, point.z)) - 0.52f; };
    hat.Add(Solid(Brim(wide, 0.018f, 0.12f), AroundBrim, Dye::Sand, 0.022f));
    hat.Add(Solid(Band(-0.1f, 0.08f, 0.012f), AroundHead, Dye::Brick));
    return {{MakePiece(OnHead(hat))}, {Region::Crown}};
}

Recipe MakeCrown() {
    const auto outline = [](const Vector3& point) {
        return std::abs(Length(Vector2(point.x, point.z + 0.015f)) - 0.2f) - 0.018f;
    };
    std::vector<Field> parts{Extruded(outline, 2.23f, 2.33f, 0.016f)};
    for (int i = 0; i < 6; ++i) {
        const Vector3 way =
            AngleAxis(static_cast<float>(i) * 60, Axis::Up) * Vector3(0, 0, 0.2f) - Vector3(0, 0, 0.015f);
        parts.push_back(Capsule(way + Vector3(0, 2.32f, 0), 0.034f, way + Vector3(0, 2.42f, 0), 0.014f));
        parts.push_back(Sphere(way + Vector3(0, 2.44f, 0), 0.024f));
    }
    return {{MakePiece(OnHead(Solid(Union(std::move(parts), 0.012f),
        {{0, 2.34f, -0.015f}, {0.28f, 0.17f, 0.28f}}, Dye::Mustard, 0.016f)))}};
}

// The frames of glasses: a lens on each side, a bridge, and arms to the ears.
SculptedMesh Frames(const Field& lens, float bridge, const Color& color) {
    const Bounds box{{0, 1.88f, 0.16f}, {0.37f, 0.15f, 0.22f}};
    const auto rest = Mirrored(Union(Capsule({0.19f, 1.89f, 0.27f}, 0.0125f, {0.325f, 1.87f, 0.02f}, 0.0125f),
        Capsule({0, 1.885f, 0.325f}, 0.0125f, {bridge, 1.885f, 0.315f}, 0.0125f)));
    // The rims are parts of their own. Simplified as one with the arms, they would close over the eyes.
    SculptedMesh frames = Solid(Mirrored(lens), box, color, 0.009f);
    frames.Add(Solid(rest, box, color, 0.009f));
    return OnHead(std::move(frames));
}

Recipe MakeRoundGlasses() {
    const auto ring = [](const Vector3& point) {
        const Vector3 offset = point - Vector3(0.128f, 1.875f, 0.305f - std::abs(point.x - 0.05f) * 0.22f);
        return Length(Vector2(Length(Vector2(offset.x, offset.y)) - 0.1f, offset.z)) - 0.0115f;
    };
    return {{MakePiece(Frames(ring, 0.035f, Dye::Ink))}};
}

// Dark lenses that are large enough to cover the eyes with their lashes.
Recipe MakeSunglasses() {
    // The distance from the lens's outline, as seen from the front.
    const auto edgeOf = [](const Vector3& point) {
        const Vector2 out = glm::abs(Vector2(point.x - 0.135f, point.y - 1.876f)) - Vector2(0.012f, 0.016f);
        return Length(glm::max(out, Vector2(0))) + std::min(std::max(out.x, out.y), 0.0f) - 0.088f;
    };
    const auto depthOf = [](const Vector3& point) {
        return point.z - 0.31f + std::abs(point.x - 0.05f) * 0.22f;
    };
    const auto rim = [=](const Vector3& point) {
        return Length(Vector2(edgeOf(point), depthOf(point))) - 0.0125f;
    };
    const auto lens = [=](const Vector3& point) {
        return std::max(edgeOf(point), std::abs(depthOf(point)) - 0.006f);
    };
    SculptedMesh glasses = Frames(rim, 0.04f, Dye::Ink);
    glasses.Add(
        WithMirrorImage(OnHead(Polygonize(lens, {{0.135f, 1.876f, 0.3f}, {0.12f, 0.12f, 0.05f}}, 0.011f)
                .Paint([](const auto& vertex) {
                    return Lerp(Color(0.47f, 0.35f, 0.4f), Color(0.17f, 0.15f, 0.22f),
                        SmoothStep(1.78f, 1.95f, vertex.Position.y));
                }))));
    return {{MakePiece(glasses)}};
}

Recipe MakeSquareGlasses() {
    const auto lens = [](const Vector3& point) {
        const Vector2 out = glm::abs(Vector2(point.x - 0.128f, point.y - 1.875f)) - Vector2(0.06f, 0.05f);
        const float edge =
            Length(glm::max(out, Vector2(0))) + std::min(std::max(out.x, out.y), 0.0f) - 0.036f;
        return Length(Vector2(edge, point.z - 0.305f + std::abs(point.x - 0.05f) * 0.22f)) - 0.012f;
    };
    return {{MakePiece(Frames(lens, 0.04f, Dye::Coral))}};
}

}

void AddHats(AvatarAssembly::Wardrobe& wardrobe) {
    wardrobe.AddRecipe("Beanie", MakeBeanie);
    wardrobe.AddRecipe("Cap", MakeCap);
    wardrobe.AddRecipe("StrawHat", MakeStrawHat);
    wardrobe.AddRecipe("Crown", MakeCrown);
    wardrobe.AddRecipe("Souwester", MakeSouwester);
    wardrobe.AddRecipe("Nightcap", MakeNightcap);
}

void AddGlasses(AvatarAssembly::Wardrobe& wardrobe) {
    wardrobe.AddRecipe("RoundGlasses", MakeRoundGlasses);
    wardrobe.AddRecipe("Sunglasses", MakeSunglasses);
    wardrobe.AddRecipe("SquareGlasses", MakeSquareGlasses);
}

}
