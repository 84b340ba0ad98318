/*
 * Models things worn on the back as solid fields and registers a recipe for each. Every part goes
 * through Solid, which makes a coloured mesh of it; a recipe with several colours adds such meshes
 * together into one piece.
 */
#include "content/avatar/wardrobe/Clothes.h"
#include "content/avatar/wardrobe/Tailoring.h"

namespace Content::Avatar {

using namespace Engine;
using namespace Sculpting;
using AvatarAssembly::Recipe;

namespace {

SculptedMesh Solid(const Field& shape, const Bounds& box, const Color& color) {
    SculptedMesh mesh = Polygonize(shape, box, 0.024f);
    // The body is included so that the part also darkens where it lies close to the back.
    BakeOcclusion(mesh, Union(shape, Body().Whole));
    mesh.Paint([&](const SculptedMesh::Vertex& vertex) { return vertex.Color * color; });
    for (SculptedMesh::Vertex& vertex : mesh.Vertices)
        vertex.Weights = WeightedTo(Bone::Chest);
    return mesh;
}

Recipe MakeBackpack() {
    const Bounds box{{0, 1.2f, -0.26f}, {0.28f, 0.3f, 0.2f}};
    SculptedMesh bag = Solid(RoundedBox({0, 1.21f, -0.26f}, {0.17f, 0.2f, 0.085f}, 0.07f), box, Dye::Mustard);
    bag.Add(Solid(RoundedBox({0, 1.12f, -0.35f}, {0.12f, 0.085f, 0.04f}, 0.035f), box, Dye::Brick));
    bag.Add(Solid(Capsule({-0.05f, 1.43f, -0.26f}, 0.016f, {0.05f, 1.43f, -0.26f}, 0.016f), box, Dye::Cocoa));
    return {{MakePiece(bag)}};
}

Recipe MakeWings() {
    std::vector<Field> feathers;
    for (int i = 0; i < 5; ++i) {
        const float share = static_cast<float>(i) / 4;
        // The feathers fan out from one root: the first tip is at x 0.24 and y 1.06, the last at
        // 0.5 and 1.54. All lie at +x, as Mirrored requires.
        feathers.push_back(Capsule(
            {0.06f, 1.3f, -0.2f}, 0.03f, {0.24f + 0.26f * share, 1.06f + 0.48f * share, -0.27f}, 0.05f));
    }
    return {{MakePiece(Solid(Mirrored(Union(std::move(feathers), 0.03f)),
        {{0, 1.3f, -0.25f}, {0.62f, 0.4f, 0.12f}}, Dye::Cream))}};
}

Recipe MakeGuitar() {
    const Bounds box{{0, 1.25f, -0.27f}, {0.45f, 0.55f, 0.12f}};
    // The guitar is modelled upright around the origin, then tilted and moved to the back. The
    // scale stays 1, since stretching would falsify the field's distances.
    const Matrix4 slant = PlacementMatrix({0, 1.2f, -0.26f}, AngleAxis(-35, Axis::Forward), Vector3(1));
    const Field body = Union(Ellipsoid({0, -0.14f, 0}, {0.14f, 0.12f, 0.045f}),
        Ellipsoid({0, 0.03f, 0}, {0.1f, 0.09f, 0.042f}), 0.05f);
    SculptedMesh guitar = Solid(Transformed(body, slant), box, Dye::Brick);
    guitar.Add(Solid(Transformed(Union(RoundedBox({0, 0.25f, 0}, {0.025f, 0.2f, 0.02f}, 0.015f),
                                     RoundedBox({0, 0.44f, 0}, {0.04f, 0.05f, 0.02f}, 0.015f)),
                         slant),
        box, Dye::Cocoa));
    return {{MakePiece(guitar)}};
}

}

void AddBacks(AvatarAssembly::Wardrobe& wardrobe) {
    wardrobe.AddRecipe("Backpack", MakeBackpack);
    wardrobe.AddRecipe("Wings", MakeWings);
    wardrobe.AddRecipe("Guitar", MakeGuitar);
}

}
