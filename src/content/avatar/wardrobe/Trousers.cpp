#include "content/avatar/wardrobe/Clothes.h"
#include "content/avatar/wardrobe/Tailoring.h"

namespace Content::Avatar {

using namespace Engine;
using namespace Sculpting;
using AvatarAssembly::Recipe;

namespace {

Recipe MakeJeans() {
    const Trousers trousers;
    SculptedMesh mesh = Sew(trousers, Dye::Denim);
    return {{MakePiece(mesh)}, HiddenBy(trousers)};
}

Recipe MakeShorts() {
    const Trousers trousers{.Thickness = 0.03f, .Hem = 0.55f, .HemWidth = 0.02f};
    SculptedMesh mesh = Sew(trousers, Dye::Sand);
    return {{MakePiece(mesh)}, HiddenBy(trousers)};
}

Recipe MakeLeggings() {
    const Trousers trousers{.Thickness = 0.014f, .HemWidth = 0.006f};
    return {{MakePiece(Sew(trousers, Dye::Ink))}, HiddenBy(trousers)};
}

Recipe MakeChinos() {
    const Trousers trousers{.Thickness = 0.028f, .Hem = 0.08f};
    return {{MakePiece(Sew(trousers, Dye::Cocoa))}, {Region::Hips, Region::Thighs}};
}

// A skirt that is wide enough for the legs at each step. In front it is narrow, so that it lies on the lap of
// a seated person.
Recipe MakeSkirt() {
    const auto shape = [](const Vector3& point) {
        const float flare = SmoothStep(1.02f, 0.6f, point.y);
        const Vector2 radii(0.2f + 0.15f * flare, 0.165f + (point.z > 0 ? 0.02f : 0.085f) * flare);
        return (Length(Vector2(point.x, point.z) / radii) - 1) * radii.y;
    };
    const Bounds box = Bounds::Between({-0.46f, 0.52f, -0.4f}, {0.46f, 1.1f, 0.4f});
    const SculptedMesh mesh = Sew(shape, HeightSlice(0.62f, 1.02f), box, Dye::Plum);
    return {{MakePiece(Hanging(Lined(mesh)))}, {Region::Hips, Region::ShirtHem}};
}

}

void AddTrousers(AvatarAssembly::Wardrobe& wardrobe) {
    wardrobe.AddRecipe("Jeans", MakeJeans);
    wardrobe.AddRecipe("Shorts", MakeShorts);
    wardrobe.AddRecipe("Leggings", MakeLeggings);
    wardrobe.AddRecipe("Chinos", MakeChinos);
    wardrobe.AddRecipe("Skirt", MakeSkirt);
}

}
