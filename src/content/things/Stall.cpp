#include "content/things/Stall.h"

#include "content/building/Shapes.h"
#include "content/building/Site.h"
#include "content/toolkit/Commands.h"
#include "content/toolkit/Look.h"
#include "engine/core/Runtime.h"
#include "physics/BoxCollider.h"
#include "store/world/WorldClickableOffer.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::Store::WorldClickableOffer;

namespace {

constexpr Color32 Boards(176, 132, 96);
constexpr Color32 Gold(232, 186, 88);
constexpr Color32 Straw(234, 208, 150);
constexpr Color32 Dark(58, 50, 58);

constexpr float Width = 3.4f;
constexpr float Depth = 1.3f;
constexpr float CounterHeight = 0.96f;
constexpr float RoofHeight = 2.5f;

// Adds the counter, whose front faces -z.
void AddCounter(SceneNode& stall) {
    MakeSolid(AddBox(
        stall, "Counter", Boards, {{0, CounterHeight / 2, 0}, {Width - 0.2f, CounterHeight, Depth - 0.3f}}));
    AddBox(stall, "Top", Wood, {{0, CounterHeight, 0}, {Width, 0.08f, Depth}});
    AddBox(stall, "Cloth", Leaf, {{0, CounterHeight + 0.005f, 0}, {1.1f, 0.09f, Depth + 0.04f}});
    AddBox(stall, "Cloth", Leaf, {{0, CounterHeight - 0.2f, -Depth / 2 - 0.02f}, {1.1f, 0.42f, 0.03f}});
    for (int board = -2; board <= 2; ++board)
        AddBox(stall, "Gap", Wood,
            {{0.62f * static_cast<float>(board), 0.46f, 0.15f - Depth / 2}, {0.03f, 0.9f, 0.02f}});
}

void AddRoof(SceneNode& stall) {
    constexpr int Stripes = 9;
    constexpr float StripeWidth = (Width + 0.5f) / Stripes;
    for (const float x : {-Width / 2 + 0.08f, Width / 2 - 0.08f}) {
        for (const float z : {-Depth / 2 + 0.06f, Depth / 2 - 0.06f})
            MakeSolid(AddBox(stall, "Post", Wood, {{x, RoofHeight / 2, z}, {0.1f, RoofHeight, 0.1f}}));
    }
    for (int i = 0; i < Stripes; ++i) {
        const float x = (static_cast<float>(i) - (Stripes - 1) / 2.0f) * StripeWidth;
        const Color32 color = i % 2 == 0 ? Clay : White;
        AddBox(
            stall, "Roof", color, {{x, RoofHeight + 0.18f, -0.5f}, {StripeWidth, 0.05f, 1.15f}, {-20, 0, 0}});
        AddBox(
            stall, "Roof", color, {{x, RoofHeight + 0.18f, 0.5f}, {StripeWidth, 0.05f, 1.15f}, {20, 0, 0}});
        AddShape(stall, "Fringe", Part<Primitives>().Cylinder(), color,
            {{x, RoofHeight - 0.02f, -1.03f}, {StripeWidth, 0.04f, 0.3f}, {90, 0, 0}});
    }
    AsThing(stall);
}

// Adds a thing on the counter that opens its offer in the store. It is hidden while it is not for sale.
void AddOffer(SceneNode& stall, const char* offer, float x, void (*shape)(SceneNode&)) {
    SceneNode& display = stall.AddChild("Display");
    display.Transform().SetLocalPosition({x, CounterHeight + 0.04f, -0.1f});
    SceneNode& thing = display.AddChild(offer);
    shape(thing);
    auto& collider = thing.Add<BoxCollider>();
    collider.SetCenter({0, 0.3f, 0});
    collider.SetSize({0.7f, 0.64f, 0.6f});
    auto& sale = thing.Add<WorldClickableOffer>();
    sale._showOffer = Ref(&AssetOf(BuildOfferCommand));
    sale._offerId = offer;
}

void ShapeCrown(SceneNode& thing) {
    auto& shapes = Part<Primitives>();
    AddBox(thing, "Cushion", {150, 60, 80}, {{0, 0.07f, 0}, {0.52f, 0.13f, 0.46f}});
    constexpr int Sides = 10;
    constexpr float Radius = 0.19f;
    for (int i = 0; i < Sides; ++i) {
        const float degrees = 360.0f * static_cast<float>(i) / Sides;
        const Vector3 way = AngleAxis(degrees, Axis::Up) * Vector3(0, 0, Radius);
        AddBox(thing, "Band", Gold, {way + Vector3(0, 0.2f, 0), {0.126f, 0.13f, 0.03f}, {0, degrees, 0}});
        if (i % 2 == 0) {
            AddBox(
                thing, "Spike", Gold, {way + Vector3(0, 0.28f, 0), {0.07f, 0.12f, 0.03f}, {0, degrees, 0}});
            AddShape(thing, "Pearl", shapes.Sphere(), White, {way + Vector3(0, 0.36f, 0), Vector3(0.065f)});
        }
    }
}

// Sunglasses on a small bust.
void ShapeSunglasses(SceneNode& thing) {
    auto& shapes = Part<Primitives>();
    AddShape(thing, "Foot", shapes.Cylinder(), Wood, {{0, 0.02f, 0}, {0.3f, 0.04f, 0.3f}});
    AddShape(thing, "Neck", shapes.Cylinder(), White, {{0, 0.12f, 0}, {0.14f, 0.2f, 0.14f}});
    AddShape(thing, "Head", shapes.Sphere(), White, {{0, 0.36f, 0}, {0.38f, 0.42f, 0.38f}});
    for (const float side : {-1.0f, 1.0f}) {
        AddShape(thing, "Lens", shapes.Cylinder(), Dark,
            {{side * 0.095f, 0.39f, -0.175f}, {0.16f, 0.03f, 0.13f}, {90, -side * 14, 0}});
        AddBox(thing, "Arm", Dark, {{side * 0.187f, 0.41f, -0.06f}, {0.018f, 0.022f, 0.24f}});
    }
    AddBox(thing, "Bridge", Dark, {{0, 0.41f, -0.195f}, {0.08f, 0.022f, 0.02f}});
}

void ShapeStrawHat(SceneNode& thing) {
    auto& shapes = Part<Primitives>();
    AddShape(thing, "Stand", shapes.Cylinder(), Wood, {{0, 0.12f, 0}, {0.06f, 0.24f, 0.06f}});
    AddShape(thing, "Foot", shapes.Cylinder(), Wood, {{0, 0.02f, 0}, {0.3f, 0.04f, 0.3f}});
    SceneNode& hat = thing.AddChild("Hat");
    hat.Transform().SetLocalPosition({0, 0.26f, 0});
    hat.Transform().SetLocalEuler({-16, 0, 6});
    AddShape(hat, "Brim", shapes.Cylinder(), Straw, {{0, 0, 0}, {0.68f, 0.025f, 0.68f}});
    AddShape(hat, "Band", shapes.Cylinder(), Clay, {{0, 0.05f, 0}, {0.385f, 0.075f, 0.385f}});
    AddShape(hat, "Top", shapes.Sphere(), Straw, {{0, 0.07f, 0}, {0.375f, 0.36f, 0.375f}});
}

}

void BuildStall(SceneNode& stall) {
    AddCounter(stall);
    AddRoof(stall);
    AddOffer(stall, "crown", 0, ShapeCrown);
    AddOffer(stall, "sunglasses", -1.05f, ShapeSunglasses);
    AddOffer(stall, "seaside-set", 1.05f, ShapeStrawHat);
}

}
