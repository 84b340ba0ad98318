#include "content/avatar/wardrobe/Clothes.h"
#include "content/avatar/wardrobe/Tailoring.h"

namespace Content::Avatar {

using namespace Engine;
using namespace Sculpting;
using AvatarAssembly::Recipe;

namespace {

// A point relative to the ground below the right foot's ankle.
Vector3 AtFoot(float x, float y, float z) {
    const Vector3 ankle = BindPointOf(Bone::RightFoot);
    return {ankle.x + x, ModelGround + y, ankle.z + z};
}

// The upper of the right shoe. If `shaftRadius` is above 0, the shaft widens to it around the shin.
Field Upper(float thickness, float shaftRadius) {
    const Field toe = Ellipsoid(AtFoot(0.012f, 0.045f, 0.13f), Vector3(0.074f, 0.056f, 0.098f) + thickness);
    const Field heel = Ellipsoid(AtFoot(0, 0.055f, 0.005f), Vector3(0.06f, 0.075f, 0.072f) + thickness);
    // A wide shaft follows the line of the shin.
    const Vector3 ankle = AtFoot(0, 0.06f, 0);
    const Vector3 shin = Normalized(BindPointOf(Bone::RightShin) - BindPointOf(Bone::RightFoot));
    const Field shaft = shaftRadius > 0
                            ? Capsule(ankle, 0.058f + thickness, ankle + shin * 0.25f, shaftRadius)
                            : Capsule(ankle, 0.058f + thickness, AtFoot(0, 0.3f, 0), 0.058f + thickness);
    return Union({toe, heel, shaft}, 0.05f);
}

Bounds BoxOfShoe(float top, float shaftRadius = 0) {
    const float reach = std::max(0.13f, shaftRadius + 0.04f);
    return Bounds::Between(
        AtFoot(-reach, -0.04f, -reach), AtFoot(std::max(0.15f, reach), top + 0.06f, 0.29f));
}

struct Shoe {
    float Top = 0.125f;
    float Thickness = 0.012f;
    float Sole = 0.034f;
    // Radius of a wide shaft, into which trousers fit; 0 for a close one.
    float ShaftRadius = 0;
    Color Upper = Dye::Cream;
    Color SoleColor = Dye::Cream;
};

// Makes the right shoe, which is open at the top.
SculptedMesh Cobble(const Shoe& shoe) {
    const Field upper = Upper(shoe.Thickness, shoe.ShaftRadius);
    // The sole is a little wider than the upper.
    const auto outline = [&upper](const Vector3& point) {
        return upper({point.x, ModelGround + 0.045f, point.z}) - 0.01f;
    };
    const Field sole = Extruded(outline, ModelGround, ModelGround + shoe.Sole, shoe.Sole / 2);
    SculptedMesh mesh = Sew(upper, HeightSlice(ModelGround + shoe.Sole * 0.6f, ModelGround + shoe.Top),
        BoxOfShoe(shoe.Top, shoe.ShaftRadius), shoe.Upper, 0.022f);
    SculptedMesh base = Polygonize(sole, BoxOfShoe(shoe.Sole), 0.0125f, 0.0026f);
    BakeOcclusion(base, Union(sole, upper), 0.06f);
    base.Paint([&](const SculptedMesh::Vertex& vertex) { return vertex.Color * shoe.SoleColor; });
    return std::move(mesh.Add(base));
}

Recipe MakePair(const SculptedMesh& shoe) {
    return {{MakePiece(WithMirrorImage(shoe))}, {Region::Feet}};
}

Recipe MakeSneakers() {
    SculptedMesh shoe = Cobble(Shoe{.Upper = Dye::Cream, .SoleColor = {0.98f, 0.97f, 0.94f}});
    shoe = Painted(shoe,
        Intersect(HalfSpace(AtFoot(0, 0, 0.17f), {0, 0.2f, -1}), HalfSpace(AtFoot(0, 0.036f, 0), {0, -1, 0})),
        Dye::Coral);
    return MakePair(shoe);
}

Recipe MakeBoots() {
    return MakePair(Cobble(
        Shoe{.Top = 0.25f, .Thickness = 0.016f, .Sole = 0.04f, .Upper = Dye::Cocoa, .SoleColor = Dye::Ink}));
}

Recipe MakeWellingtons() {
    return MakePair(Cobble(Shoe{.Top = 0.32f,
        .Thickness = 0.03f,
        .ShaftRadius = 0.125f,
        .Upper = Dye::Mustard,
        .SoleColor = Dye::Mustard}));
}

Recipe MakeTrainers() {
    return MakePair(Cobble(Shoe{.Upper = Dye::Sky, .SoleColor = Dye::Cream}));
}

Recipe MakeRainBoots() {
    const SculptedMesh boot = Cobble(Shoe{.Top = 0.33f,
        .Thickness = 0.03f,
        .Sole = 0.04f,
        .ShaftRadius = 0.132f,
        .Upper = Dye::Denim,
        .SoleColor = Dye::Mustard});
    return MakePair(Painted(boot, HalfSpace(AtFoot(0, 0.28f, 0), {0, -1, 0}), Dye::Mustard));
}

// Slippers that look like rabbits.
Recipe MakeSlippers() {
    SculptedMesh slipper = Cobble(Shoe{
        .Top = 0.148f, .Thickness = 0.032f, .Sole = 0.026f, .Upper = Dye::Rose, .SoleColor = Dye::Cream});
    const auto add = [&slipper](const Field& shape, const Vector3& middle, float reach, const Color& color) {
        slipper.Add(Polygonize(shape, {middle, Vector3(reach)}, 0.012f).Paint(color));
    };
    // The rabbit's face lies around the middle of the toes.
    const auto atToes = [](float x, float y, float z) { return AtFoot(0.012f + x, 0.045f + y, 0.13f + z); };
    for (const float side : {-1.0f, 1.0f}) {
        const Vector3 root = atToes(side * 0.034f, 0.08f, 0.015f);
        const Vector3 tip = root + Vector3(side * 0.024f, 0.095f, -0.035f);
        add(Capsule(root, 0.018f, tip, 0.024f), (root + tip) / 2.0f, 0.09f, Dye::Rose);
        const Vector3 eye = atToes(side * 0.044f, 0.055f, 0.087f);
        add(Sphere(eye, 0.0125f), eye, 0.02f, Dye::Ink);
    }
    const Vector3 nose = atToes(0, 0.02f, 0.127f);
    add(Ellipsoid(nose, {0.018f, 0.013f, 0.012f}), nose, 0.026f, Dye::Coral);
    const Vector3 tail = AtFoot(0, 0.075f, -0.115f);
    add(Sphere(tail, 0.03f), tail, 0.04f, Dye::Cream);
    return MakePair(slipper);
}

}

void AddShoes(AvatarAssembly::Wardrobe& wardrobe) {
    wardrobe.AddRecipe("Sneakers", MakeSneakers);
    wardrobe.AddRecipe("Boots", MakeBoots);
    wardrobe.AddRecipe("Wellingtons", MakeWellingtons);
    wardrobe.AddRecipe("Trainers", MakeTrainers);
    wardrobe.AddRecipe("RainBoots", MakeRainBoots);
    wardrobe.AddRecipe("Slippers", MakeSlippers);
}

}
