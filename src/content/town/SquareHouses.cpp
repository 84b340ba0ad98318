#include "content/town/SquareHouses.h"

#include "content/building/Roofs.h"
#include "content/building/Walls.h"

namespace Content {

using namespace Engine;

namespace {

constexpr float Foot = 0.2f;
constexpr float Storey = 2.55f;

struct House {
    // Angle of the house's place around the fountain, which its front faces.
    float Degrees;
    float Width;
    float Depth;
    int Storeys;
    // Whether a gable faces the square, rather than the eaves.
    bool HasFrontGable;
    Color32 Wall;
    Color32 Tiles;
    Color32 Shutters;
};

constexpr std::array Houses = {
    House{-112, 5.2f, 4.68f, 2, false, {222, 160, 142}, {128, 84, 84}, {122, 72, 84}},
    House{-74, 5.9f, 4.42f, 2, false, {200, 214, 178}, {112, 126, 100}, {92, 122, 96}},
    House{-37, 5.2f, 4.94f, 3, true, {240, 200, 150}, {196, 100, 76}, {164, 84, 70}},
    House{36, 4.94f, 4.42f, 3, false, {176, 204, 212}, {94, 108, 130}, {78, 104, 132}},
    House{75, 6.4f, 4.68f, 2, true, {244, 222, 172}, {204, 118, 80}, {92, 132, 124}},
    House{113, 5.4f, 4.68f, 2, false, {198, 194, 220}, {112, 100, 140}, {112, 100, 140}},
};

// The decoration of a window.
struct Dress {
    const Color32* Shutters = nullptr;
    bool HasFlowers = false;
};

void AddFlowerBox(const Site& sill, float width, int number) {
    constexpr std::array Petals = {Color32(226, 92, 92), Color32(248, 196, 92), Color32(222, 128, 170)};
    sill.Box(Wood, {-width / 2, -0.24f, -0.32f}, {width / 2, -0.02f, -0.08f}, 0);
    const Color32& petals = Petals[static_cast<std::size_t>(number) % Petals.size()];
    for (int i = 0; i < 3; ++i) {
        const float x = width * (static_cast<float>(i) - 1) / 3.2f;
        sill.At({x, 0.02f, -0.2f}).Ellipsoid(Varied(Leaves, number + i, 0.1f), {width / 5, 0.13f, 0.13f}, 6);
        for (const float side : {-0.07f, 0.09f})
            sill.At({x + side, 0.12f, -0.22f - side / 2}).Ellipsoid(petals, Vector3(0.065f), 5);
    }
}

// Adds a window on a wall that faces -z. `sill` is the middle of its lower edge.
void AddPlainWindow(const Site& sill, float width, float height, const Dress& dress, int number) {
    constexpr float Frame = 0.08f;
    constexpr float Bar = 0.045f;
    const Site outside = sill.Outside();
    outside.Box(White, {-width / 2 - Frame, 0, -0.06f}, {width / 2 + Frame, height + Frame, 0}, 0)
        .Box(White, {-width / 2 - 0.16f, -0.08f, -0.14f}, {width / 2 + 0.16f, 0, 0}, 0);
    // Two rows of two panes. The upper ones reflect the sky.
    const float paneWidth = (width - Bar) / 2;
    const float paneHeight = (height - 2 * Bar) / 2;
    for (const float x : {-width / 2, Bar / 2}) {
        outside.Sheet({x, Bar, -0.065f}, {paneWidth, 0, 0}, {0, paneHeight, 0}, Glass)
            .Sheet({x, 2 * Bar + paneHeight, -0.065f}, {paneWidth, 0, 0}, {0, paneHeight - Bar, 0},
                {122, 150, 172});
    }
    if (dress.Shutters) {
        for (const float side : {-1.0f, 1.0f}) {
            const float middle = side * (width / 2 + Frame + 0.22f);
            outside.Box(
                *dress.Shutters, {middle - 0.2f, -0.02f, -0.05f}, {middle + 0.2f, height + 0.06f, 0}, 0);
            for (const float low : {0.08f, height / 2 + 0.06f})
                outside.Box(Varied(*dress.Shutters, 1, 0.12f), {middle - 0.13f, low, -0.075f},
                    {middle + 0.13f, low + height / 2 - 0.12f, -0.04f}, 0);
        }
    }
    if (dress.HasFlowers)
        AddFlowerBox(outside, width + 0.2f, number);
}

// Calls the function for each window below the roof, with its sill as a site on the wall, its size, its
// decoration and its storey.
template <class F>
void ForEachWindow(const Site& house, const House& look, const F& function) {
    const Vector2 half = Vector2(look.Width, look.Depth) / 2.0f;
    for (int side = 0; side < 4; ++side) {
        const bool isAcross = side % 2 == 0;
        const float width = isAcross ? look.Width : look.Depth;
        const Site wall =
            house.At({}, 90.0f * static_cast<float>(side)).At({0, Foot, isAcross ? -half.y : -half.x});
        for (int storey = 0; storey < look.Storeys; ++storey) {
            const bool isUpper = storey > 0;
            const bool isBesideDoor = side == 0 && !isUpper;
            const float sill = Storey * static_cast<float>(storey) + (isUpper ? 0.82f : 0.75f);
            const float place = width * (isBesideDoor ? 0.32f : 0.26f);
            const Dress dress{.Shutters = isAcross && isUpper ? &look.Shutters : nullptr,
                .HasFlowers = isAcross && (isUpper ? storey == 1 : side != 0)};
            for (const float x : {-place, place})
                function(wall.At({x, sill, 0}), Vector2(isBesideDoor ? 0.74f : 0.84f, 1.18f), dress, storey);
        }
    }
}

// Adds the light behind the panes, which are divided as in AddPlainWindow.
void AddLight(const Site& sill, const Vector2& size, const Color32& color) {
    constexpr float Bar = 0.045f;
    const Vector2 pane((size.x - Bar) / 2, (size.y - 3 * Bar) / 2);
    for (const float x : {-size.x / 2, Bar / 2}) {
        for (const float y : {Bar, 2 * Bar + pane.y})
            sill.Sheet({x, y, -0.07f}, {pane.x, 0, 0}, {0, pane.y, 0}, color);
    }
}

void AddDoor(const Site& front, const Color32& color) {
    const Site outside = front.Outside();
    outside.Box(White, {-0.6f, 0, -0.07f}, {0.6f, 2.0f - Foot + 0.14f, 0})
        .Box(color, {-0.46f, 0, -0.11f}, {0.46f, 1.84f, 0})
        .Box(Varied(color, 1, 0.12f), {-0.32f, 0.14f, -0.13f}, {0.32f, 0.8f, 0}, 0)
        .Sheet({-0.32f, 1, -0.112f}, {0.64f, 0, 0}, {0, 0.66f, 0}, {122, 150, 172});
    outside.At({0.37f, 0.92f, -0.14f}).Ellipsoid({226, 182, 92}, Vector3(0.045f), 6);
    outside.SolidBox(Stone, {-0.8f, -Foot, -0.7f}, {0.8f, 0, 0});
    for (const float side : {-1.08f, 1.08f}) {
        const Site pot = outside.At({side, -Foot, -0.35f});
        pot.Lathe({196, 110, 78}, {{0, 0.34f}, {0.2f, 0.36f}, {0.2f, 0.36f}, {0.14f, 0}}, 8);
        pot.At({0, 0.6f, 0}).Ellipsoid(Leaves, {0.27f, 0.32f, 0.27f}, 8);
    }
}

void AddPlainChimney(const Site& site, float height) {
    constexpr Color32 Brick(176, 104, 84);
    site.Box(Brick, {-0.3f, 0, -0.3f}, {0.3f, height, 0.3f}, 0)
        .Box(Stone, {-0.38f, height, -0.38f}, {0.38f, height + 0.12f, 0.38f}, 0)
        .Box({196, 110, 78}, {-0.13f, height + 0.12f, -0.13f}, {0.13f, height + 0.42f, 0.13f}, 0);
}

void AddTop(const Site& site, const House& house, float height) {
    constexpr float Pitch = 0.88f;
    // AddGableRoof has its ridge along z.
    const Site eaves = site.At({0, height, 0}, house.HasFrontGable ? 0 : 90);
    const Vector2 half = house.HasFrontGable ? Vector2(house.Width, house.Depth) / 2.0f
                                             : Vector2(house.Depth, house.Width) / 2.0f;
    const float rise = Pitch * half.x;
    AddGableRoof(eaves, {.Half = half, .Rise = rise, .Eaves = 0.42f, .Tiles = house.Tiles, .IsPlain = true});
    // The player's camera does not pass the roof, either.
    eaves.Solid({-half.x, 0, -half.y}, {half.x, rise * 0.4f, half.y}, WallLayer)
        .Solid({-half.x * 0.5f, rise * 0.4f, -half.y}, {half.x * 0.5f, rise * 0.8f, half.y}, WallLayer);
    for (const float turn : {0.0f, 180.0f})
        AddPlainWindow(eaves.At({}, turn).At({0, rise * 0.2f, -half.y}), 0.62f, 0.8f, {}, 0);
    AddPlainChimney(eaves.Outside().At({half.x * 0.45f, rise * 0.4f, half.y * 0.5f}), rise * 0.6f + 0.5f);
}

void AddHouse(SceneNode& square, const House& house, int number) {
    SceneNode& node = square.AddChild("House");
    node.Transform().SetLocalPosition(PlaceOfSquareHouse(house.Degrees));
    node.Transform().SetLocalEuler({0, house.Degrees, 0});
    Building building(node);
    const Site site = Site(building).AsThing();
    const float height = Foot + Storey * static_cast<float>(house.Storeys);
    const Vector2 half = Vector2(house.Width, house.Depth) / 2.0f;
    site.Solid({-half.x, 0, -half.y}, {half.x, height, half.y}, WallLayer)
        .Box(Stone, {-half.x - 0.07f, 0, -half.y - 0.07f}, {half.x + 0.07f, Foot, half.y + 0.07f}, 0);

    for (int side = 0; side < 4; ++side) {
        const bool isAcross = side % 2 == 0;
        const float width = isAcross ? house.Width : house.Depth;
        const Site wall =
            site.At({}, 90.0f * static_cast<float>(side)).At({0, Foot, isAcross ? -half.y : -half.x});
        const bool isUnderGable = isAcross == house.HasFrontGable;
        wall.Walls().Sheet({-width / 2, 0, 0}, {width, 0, 0}, {0, height - Foot, 0}, White,
            {.Bottom = 0.14f, .Top = isUnderGable ? 0 : 0.16f});
        // A corner of pale stone, shared with the adjoining wall.
        wall.Box(White, {-width / 2 - 0.05f, 0, -0.05f}, {-width / 2 + 0.2f, height - Foot, 0.2f}, 0);
        if (side == 0)
            AddDoor(wall, house.Shutters);
    }
    ForEachWindow(site, house, [&](const Site& sill, const Vector2& size, const Dress& dress, int storey) {
        AddPlainWindow(sill, size.x, size.y, dress, number + storey);
    });
    AddTop(site, house, height);
    building.Finish(house.Wall);
}

}

Vector3 PlaceOfSquareHouse(float degrees) {
    constexpr float Distance = 18.5f;
    return AngleAxis(degrees, Axis::Up) * Vector3(0, 0, Distance);
}

void AddSquareHouses(SceneNode& square) {
    int number = 0;
    for (const House& house : Houses)
        AddHouse(square, house, number++);
}

void AddWindowLights(SceneNode& lights, Ref<Material> glow) {
    Building building(lights);
    int number = 0;
    for (const House& house : Houses) {
        // They belong to their house, so that they vanish together with it.
        const Site site = Site(building).At(PlaceOfSquareHouse(house.Degrees), house.Degrees).AsThing();
        ForEachWindow(site, house, [&](const Site& sill, const Vector2& size, const Dress&, int) {
            // Some windows stay dark.
            if (++number * 5 % 7 > 1)
                AddLight(sill, size, Varied({255, 216, 150}, number, 0.08f));
        });
    }
    Show(lights, "Windows", building.Outside, std::move(glow)).SetCastsShadows(false);
}

}
