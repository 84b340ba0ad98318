#include "content/avatar/wardrobe/Clothes.h"
#include "content/avatar/wardrobe/Tailoring.h"

namespace Content::Avatar {

using namespace Engine;
using namespace Sculpting;
using AvatarAssembly::Recipe;

namespace {

// A wide shirt with buttons and stripes.
Recipe MakePyjamaTop(const Color& cloth, const Color& stripes) {
    const Shirt shirt{.Thickness = 0.042f,
        .Sleeves = 0.53f,
        .Hem = 0.86f,
        .SleeveWidth = 0.02f,
        .HemWidth = 0.03f,
        .Neckline = 0.11f};
    const auto place = [](const Vector3& point) {
        return ArmRegion(point) < 0 ? 0.3f + point.z : 0.3f + point.x;
    };
    SculptedMesh mesh = Striped(Sew(shirt, cloth), place, 0.075f, 0.022f, stripes);
    for (const float height : {0.98f, 1.1f, 1.22f, 1.34f})
        mesh = Painted(mesh, Sphere({0, height, 0.2f}, 0.04f), Dye::Cream);
    return {{MakePiece(mesh)}, HiddenBy(shirt)};
}

Recipe MakePyjamaLegs(const Color& cloth, const Color& stripes) {
    const Trousers trousers{.Thickness = 0.036f, .Hem = 0, .HemWidth = 0.03f};
    const auto place = [](const Vector3& point) { return 0.3f + std::abs(point.x); };
    const SculptedMesh mesh = Striped(Sew(trousers, cloth), place, 0.075f, 0.022f, stripes);
    return {{MakePiece(mesh)}, HiddenBy(trousers)};
}

// A pillow that hangs by one corner from the right hand.
Recipe MakePillow() {
    const Matrix4& hand = BindPoseOf(Bone::RightHand);
    const Field cushion = Union({RoundedBox({0, -0.36f, 0}, {0.1f, 0.25f, 0.2f}, 0.09f),
                                    Sphere({0, -0.13f, 0.15f}, 0.045f), Sphere({0, -0.13f, -0.15f}, 0.045f),
                                    Sphere({0, -0.6f, 0.17f}, 0.045f), Sphere({0, -0.6f, -0.17f}, 0.045f)},
        0.08f);
    const Vector3 middle = TransformPoint(hand, {0, -0.36f, 0});
    SculptedMesh mesh = Polygonize(Transformed(cushion, hand), {middle, Vector3(0.46f)}, 0.04f);
    mesh.Paint(Dye::Cream);
    for (SculptedMesh::Vertex& vertex : mesh.Vertices)
        vertex.Weights = WeightedTo(Bone::RightHand);
    return {{MakePiece(mesh)}};
}

}

void AddNightwear(AvatarAssembly::Wardrobe& wardrobe) {
    wardrobe.AddRecipe("PyjamaTop", [] { return MakePyjamaTop(Dye::Sky, Dye::Cream); });
    wardrobe.AddRecipe("PyjamaLegs", [] { return MakePyjamaLegs(Dye::Sky, Dye::Cream); });
    wardrobe.AddRecipe("PlumPyjamaTop", [] { return MakePyjamaTop(Dye::Plum, Dye::Rose); });
    wardrobe.AddRecipe("PlumPyjamaLegs", [] { return MakePyjamaLegs(Dye::Plum, Dye::Rose); });
    wardrobe.AddRecipe("Pillow", MakePillow);
}

}
