#include "content/avatar/wardrobe/Clothes.h"
#include "content/avatar/wardrobe/Tailoring.h"

namespace Content::Avatar {

using namespace Engine;
using namespace Sculpting;
using AvatarAssembly::Recipe;

namespace {

// A point of the right foot, from the ground below its ankle.
Vector3 AtFoot(float x, float y, float z) {
    const Vector3 ankle = ModelPointOf(Bone::RightFoot);
    return {ankle.x + x, ModelGround + y, ankle.z + z};
}

// Thicker than the foot, with a round toe, and flat below.
Field Upper(float thickness) {
    const Field toe = Egg(AtFoot(0.012f, 0.045f, 0.13f), Vector3(0.074f, 0.056f, 0.098f) + thickness);
    const Field heel = Egg(AtFoot(0, 0.055f, 0.005f), Vector3(0.06f, 0.075f, 0.072f) + thickness);
    const Field shaft = Limb(AtFoot(0, 0.06f, 0), 0.058f + thickness, AtFoot(0, 0.3f, 0), 0.058f + thickness);
    return Join({toe, heel, shaft}, 0.05f);
}

Bounds BoxOfShoe(float top) {
    return Bounds::Between(AtFoot(-0.13f, -0.04f, -0.13f), AtFoot(0.15f, top + 0.06f, 0.29f));
}

struct Shoe {
    float Top = 0.125f;
    float Thickness = 0.012f;
    float Sole = 0.034f;
    Color Upper = Dye::Cream;
    Color SoleColor = Dye::Cream;
};

// One shoe, still open at the top.
Form Cobble(const Shoe& shoe) {
    const Field upper = Upper(shoe.Thickness);
    // The sole stands out a little.
    const auto outline = [&upper](const Vector3& point) {
        return upper({point.x, ModelGround + 0.045f, point.z}) - 0.01f;
    };
    const Field sole = Slab(outline, ModelGround, ModelGround + shoe.Sole, shoe.Sole / 2);
    Form form = Sew(upper, Between(ModelGround + shoe.Sole * 0.6f, ModelGround + shoe.Top),
        BoxOfShoe(shoe.Top), shoe.Upper, 0.022f);
    Form base = Shape(sole, BoxOfShoe(shoe.Sole), 0.0125f, 0.0018f);
    Shade(base, Join(sole, upper), 0.06f);
    base.Paint([&](const Form::Vertex& vertex) { return vertex.Color * shoe.SoleColor; });
    return std::move(form.Add(base));
}

Recipe MakePair(const Form& shoe) {
    return {{MakePiece(WithTwin(shoe))}, {Region::Feet}};
}

Recipe MakeSneakers() {
    Form shoe = Cobble(Shoe{.Upper = Dye::Cream, .SoleColor = {0.98f, 0.97f, 0.94f}});
    shoe = Painted(shoe,
        Meet(Behind(AtFoot(0, 0, 0.17f), {0, 0.2f, -1}), Behind(AtFoot(0, 0.036f, 0), {0, -1, 0})),
        Dye::Coral);
    return MakePair(shoe);
}

Recipe MakeBoots() {
    return MakePair(Cobble(
        Shoe{.Top = 0.25f, .Thickness = 0.016f, .Sole = 0.04f, .Upper = Dye::Cocoa, .SoleColor = Dye::Ink}));
}

Recipe MakeWellingtons() {
    return MakePair(
        Cobble(Shoe{.Top = 0.32f, .Thickness = 0.02f, .Upper = Dye::Mustard, .SoleColor = Dye::Mustard}));
}

Recipe MakeTrainers() {
    return MakePair(Cobble(Shoe{.Upper = Dye::Sky, .SoleColor = Dye::Cream}));
}

}

void AddShoes(AvatarAssembly::Wardrobe& wardrobe) {
    wardrobe.AddRecipe("Sneakers", MakeSneakers);
    wardrobe.AddRecipe("Boots", MakeBoots);
    wardrobe.AddRecipe("Wellingtons", MakeWellingtons);
    wardrobe.AddRecipe("Trainers", MakeTrainers);
}

}
