#include "content/avatar/wardrobe/Clothes.h"
#include "content/avatar/wardrobe/Tailoring.h"

namespace Content::Avatar {

using namespace Engine;
using namespace Sculpting;
using AvatarAssembly::Recipe;

namespace {

constexpr Bounds AroundHead = {{0, 2.05f, 0}, {0.56f, 0.5f, 0.6f}};
constexpr float HatThickness = 0.08f;

// Above this plane is a hat, higher in front, where the brows move: a little lower than where it hides the
// hair.
Field AboveBrim(float lower = 0.05f) {
    return Behind({0, 2.0f - lower, 0}, Normalized(Vector3(0, -1, 0.42f)));
}

Form OnHead(Form form) {
    for (Form::Vertex& vertex : form.Vertices)
        vertex.Weights = Only(Bone::Head);
    return form;
}

Form Solid(const Field& shape, const Bounds& box, const Color& color, float size = 0.02f) {
    Form form = Shape(shape, box, size);
    Shade(form, Join(shape, Body().Whole));
    return std::move(form.Paint([&](const Form::Vertex& vertex) { return vertex.Color * color; }));
}

// A ring around the head, along its brim.
Field Band(float height, float width, float thickness) {
    const Field head = Grown(Body().Head, HatThickness + thickness);
    const Field low = AboveBrim(height + width);
    const Field high = AboveBrim(height);
    return Meet(head, [=](const Vector3& point) { return std::max(low(point), -high(point)); }, 0.02f);
}

Recipe MakeBeanie() {
    Form hat = Sew(Grown(Body().Head, HatThickness), AboveBrim(), AroundHead, Dye::Teal);
    hat.Add(Solid(Band(-0.04f, 0.09f, 0.018f), AroundHead, Dye::Cream));
    // The bobble has a bone of its own, so that it can swing.
    const Vector3 root(0, 2.3f, -0.02f);
    Form bobble = Solid(
        Ball(root + Vector3(0, 0.09f, 0), 0.085f), {root + Vector3(0, 0.09f, 0), Vector3(0.12f)}, Dye::Cream);
    AvatarAssembly::Piece swinging = MakePiece(OnHead(bobble));
    for (BoneWeight& weight : swinging.Weights)
        weight = {{static_cast<std::uint16_t>(swinging.Bones.size())}, {1}};
    swinging.Bones.emplace_back("Bobble");
    swinging.BindPoses.push_back(glm::inverse(PlacementMatrix(root, Quaternion(1, 0, 0, 0), Vector3(1))));
    return {{MakePiece(OnHead(hat)), swinging}, {Region::Crown},
        {{"Bobble", std::string(NameOf(Bone::Head)), {root - ModelPointOf(Bone::Head)}}}};
}

Recipe MakeCap() {
    Form hat = Sew(Grown(Body().Head, HatThickness), AboveBrim(), AroundHead, Dye::Coral);
    const Field peak =
        Meet(Egg({0, 2.09f, 0.27f}, {0.27f, 0.032f, 0.25f}), Behind({0, 0, 0.2f}, {0, 0, -1}), 0.02f);
    hat.Add(Solid(peak, {{0, 2.11f, 0.38f}, {0.3f, 0.08f, 0.22f}}, Dye::Cream));
    hat.Add(Solid(Egg({0, 2.325f, -0.015f}, {0.03f, 0.016f, 0.03f}), {{0, 2.325f, -0.015f}, Vector3(0.05f)},
        Dye::Cream, 0.012f));
    return {{MakePiece(OnHead(hat))}, {Region::Crown}};
}

Recipe MakeStrawHat() {
    Form hat = Sew(Grown(Body().Head, HatThickness), AboveBrim(), AroundHead, Dye::Sand);
    const auto wide = [](const Vector3& point) { return Length(Vector2(point.x, point.z)) - 0.52f; };
    hat.Add(Solid(Slab(wide, 2.055f, 2.09f, 0.016f), AroundHead, Dye::Sand, 0.026f));
    hat.Add(Solid(Band(-0.1f, 0.08f, 0.012f), AroundHead, Dye::Brick));
    return {{MakePiece(OnHead(hat))}, {Region::Crown}};
}

Recipe MakeCrown() {
    const auto outline = [](const Vector3& point) {
        return std::abs(Length(Vector2(point.x, point.z + 0.015f)) - 0.2f) - 0.018f;
    };
    std::vector<Field> parts{Slab(outline, 2.23f, 2.33f, 0.016f)};
    for (int i = 0; i < 6; ++i) {
        const Vector3 way =
            AngleAxis(static_cast<float>(i) * 60, Axis::Up) * Vector3(0, 0, 0.2f) - Vector3(0, 0, 0.015f);
        parts.push_back(Limb(way + Vector3(0, 2.32f, 0), 0.034f, way + Vector3(0, 2.42f, 0), 0.014f));
        parts.push_back(Ball(way + Vector3(0, 2.44f, 0), 0.024f));
    }
    return {{MakePiece(OnHead(Solid(Join(std::move(parts), 0.012f),
        {{0, 2.34f, -0.015f}, {0.28f, 0.17f, 0.28f}}, Dye::Mustard, 0.016f)))}};
}

// Frames before the eyes, and arms to the ears.
Form Frames(const Field& lens, float bridge, const Color& color) {
    const auto frame =
        Mirrored(Join({lens, Limb({0.19f, 1.89f, 0.27f}, 0.011f, {0.325f, 1.87f, 0.02f}, 0.011f),
                          Limb({0, 1.885f, 0.325f}, 0.011f, {bridge, 1.885f, 0.315f}, 0.011f)},
            0.008f));
    return OnHead(Solid(frame, {{0, 1.88f, 0.16f}, {0.37f, 0.15f, 0.22f}}, color, 0.012f));
}

Recipe MakeRoundGlasses() {
    const auto ring = [](const Vector3& point) {
        const Vector3 offset = point - Vector3(0.128f, 1.875f, 0.305f - std::abs(point.x - 0.05f) * 0.22f);
        return Length(Vector2(Length(Vector2(offset.x, offset.y)) - 0.1f, offset.z)) - 0.0115f;
    };
    return {{MakePiece(Frames(ring, 0.035f, Dye::Ink))}};
}

Recipe MakeSunglasses() {
    const auto lens = [](const Vector3& point) {
        const Vector3 place(point.x, point.y, point.z + std::abs(point.x - 0.05f) * 0.22f);
        return Egg({0.128f, 1.875f, 0.31f}, {0.1f, 0.078f, 0.016f})(place);
    };
    return {{MakePiece(Frames(lens, 0.04f, Dye::Ink))}};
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
}

void AddGlasses(AvatarAssembly::Wardrobe& wardrobe) {
    wardrobe.AddRecipe("RoundGlasses", MakeRoundGlasses);
    wardrobe.AddRecipe("Sunglasses", MakeSunglasses);
    wardrobe.AddRecipe("SquareGlasses", MakeSquareGlasses);
}

}
