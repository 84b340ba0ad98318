#include "content/avatar/wardrobe/Clothes.h"
#include "content/avatar/wardrobe/Tailoring.h"

namespace Content::Avatar {

using namespace Engine;
using namespace Sculpting;
using AvatarAssembly::Recipe;

namespace {

Form Solid(const Field& shape, const Bounds& box, const Color& color) {
    Form form = Shape(shape, box, 0.024f);
    Shade(form, Join(shape, Body().Whole));
    form.Paint([&](const Form::Vertex& vertex) { return vertex.Color * color; });
    for (Form::Vertex& vertex : form.Vertices)
        vertex.Weights = Only(Bone::Chest);
    return form;
}

Recipe MakeBackpack() {
    const Bounds box{{0, 1.2f, -0.26f}, {0.28f, 0.3f, 0.2f}};
    Form bag = Solid(Block({0, 1.21f, -0.26f}, {0.17f, 0.2f, 0.085f}, 0.07f), box, Dye::Mustard);
    bag.Add(Solid(Block({0, 1.12f, -0.35f}, {0.12f, 0.085f, 0.04f}, 0.035f), box, Dye::Brick));
    bag.Add(Solid(Limb({-0.05f, 1.43f, -0.26f}, 0.016f, {0.05f, 1.43f, -0.26f}, 0.016f), box, Dye::Cocoa));
    return {{MakePiece(bag)}};
}

Recipe MakeWings() {
    std::vector<Field> feathers;
    for (int i = 0; i < 5; ++i) {
        const float share = static_cast<float>(i) / 4;
        feathers.push_back(
            Limb({0.06f, 1.3f, -0.2f}, 0.03f, {0.24f + 0.26f * share, 1.06f + 0.48f * share, -0.27f}, 0.05f));
    }
    return {{MakePiece(Solid(
        Mirrored(Join(std::move(feathers), 0.03f)), {{0, 1.3f, -0.25f}, {0.62f, 0.4f, 0.12f}}, Dye::Cream))}};
}

Recipe MakeGuitar() {
    const Bounds box{{0, 1.25f, -0.27f}, {0.45f, 0.55f, 0.12f}};
    const Matrix4 slant = PlacementMatrix({0, 1.2f, -0.26f}, AngleAxis(-35, Axis::Forward), Vector3(1));
    const Field body =
        Join(Egg({0, -0.14f, 0}, {0.14f, 0.12f, 0.045f}), Egg({0, 0.03f, 0}, {0.1f, 0.09f, 0.042f}), 0.05f);
    Form guitar = Solid(Placed(body, slant), box, Dye::Brick);
    guitar.Add(Solid(Placed(Join(Block({0, 0.25f, 0}, {0.025f, 0.2f, 0.02f}, 0.015f),
                                Block({0, 0.44f, 0}, {0.04f, 0.05f, 0.02f}, 0.015f)),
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
