#include "content/building/Furniture.h"

#include "content/building/Walls.h"

namespace Content {

using namespace Engine;
using namespace Tone;

namespace {

void AddLegs(const Site& site, const Color32& color, float x, float z, float height, float half = 0.03f) {
    for (const float sideX : {-x, x}) {
        for (const float sideZ : {-z, z})
            site.Box(color, {sideX - half, 0, sideZ - half}, {sideX + half, height, sideZ + half}, 0.012f);
    }
}

constexpr std::array Petals = {Color32(226, 92, 92), Color32(248, 196, 92), Color32(246, 242, 234),
    Color32(222, 128, 170), Color32(148, 132, 206)};

}

// --- Seats and beds ---

void AddBed(const Site& site, const Color32& blanket) {
    site.Box(Oak, {-0.82f, 0.08f, -1.05f}, {0.82f, 0.34f, 1.05f}, 0.04f)
        .Box(Oak, {-0.86f, 0, 1.0f}, {0.86f, 1.05f, 1.12f}, 0.05f)
        .Box(Linen, {-0.76f, 0.3f, -1}, {0.76f, 0.52f, 1}, 0.07f)
        // The blanket reaches into the frame, so that no mattress is seen between them.
        .Box(blanket, {-0.8f, 0.26f, -1.03f}, {0.8f, 0.57f, 0.35f}, 0.07f)
        .Box(Varied(blanket, 1, 0.12f), {-0.805f, 0.26f, 0.2f}, {0.805f, 0.585f, 0.42f}, 0.06f);
    for (const float x : {-0.38f, 0.38f})
        site.At({x, 0, 0}).Box(White, {-0.32f, 0.5f, 0.52f}, {0.32f, 0.68f, 0.96f}, 0.08f);
    AddLegs(site, Oak, 0.74f, 0.95f, 0.12f, 0.04f);
    site.Solid({-0.84f, 0, -1.05f}, {0.84f, 0.56f, 1.12f});
}

void AddSofa(const Site& site, const Color32& color, float width) {
    constexpr float Arm = 0.2f;
    const float half = width / 2;
    const float inner = half - Arm;
    const int cushions = std::max(static_cast<int>(std::lround(2 * inner / 0.7f)), 1);
    site.Box(color, {-half + 0.02f, 0.1f, -0.4f}, {half - 0.02f, 0.36f, 0.42f}, 0.05f)
        .Box(color, {-half + 0.04f, 0.2f, 0.22f}, {half - 0.04f, 0.92f, 0.46f}, 0.08f);
    for (const float side : {-1.0f, 1.0f}) {
        const float outer = side * half;
        site.Box(Varied(color, 2), {std::min(outer, outer - side * Arm), 0.1f, -0.43f},
            {std::max(outer, outer - side * Arm), 0.66f, 0.44f}, 0.07f);
    }
    for (int i = 0; i < cushions; ++i) {
        const float size = 2 * inner / static_cast<float>(cushions);
        const float start = -inner + size * static_cast<float>(i);
        site.Box(Varied(color, i + 5, 0.04f), {start + 0.01f, 0.33f, -0.43f},
                {start + size - 0.01f, CushionHeight, 0.24f}, 0.06f)
            .Box(Varied(color, i + 8, 0.04f), {start + 0.02f, 0.48f, 0.1f},
                {start + size - 0.02f, 0.86f, 0.28f}, 0.07f);
    }
    AddLegs(site, Walnut, half - 0.12f, 0.33f, 0.12f);
    site.Solid({-half, 0, 0.1f}, {half, 0.9f, 0.46f})
        .Solid({-half, 0, -0.43f}, {half, CushionHeight - 0.02f, 0.46f});
}

void AddChair(const Site& site, const Color32& color) {
    AddLegs(site, color, 0.18f, 0.18f, 0.47f, 0.024f);
    site.Box(color, {-0.23f, 0.44f, -0.23f}, {0.23f, CushionHeight, 0.23f}, 0.025f);
    for (const float x : {-0.18f, 0.18f})
        site.Box(color, {x - 0.024f, 0.46f, 0.17f}, {x + 0.024f, 0.94f, 0.215f}, 0.012f);
    for (const float y : {0.62f, 0.78f})
        site.Box(Varied(color, 3), {-0.2f, y, 0.175f}, {0.2f, y + 0.11f, 0.21f}, 0.015f);
    site.Solid({-0.23f, 0, -0.23f}, {0.23f, 0.9f, 0.23f});
}

// --- Tables and storage ---

void AddTable(const Site& site, const Vector2& size, float height) {
    const Vector2 half = size / 2.0f;
    site.Box(Oak, {-half.x, height - 0.06f, -half.y}, {half.x, height, half.y}, 0.025f)
        .Box(Varied(Oak, 4, 0.1f), {-half.x + 0.1f, height - 0.15f, -half.y + 0.1f},
            {half.x - 0.1f, height - 0.04f, half.y - 0.1f}, 0.01f);
    AddLegs(site, Oak, half.x - 0.1f, half.y - 0.1f, height - 0.04f, 0.035f);
    site.Solid({-half.x, 0, -half.y}, {half.x, height, half.y});
}

void AddRoundTable(const Site& site, float radius, float height) {
    site.Cylinder(Oak, radius, height - 0.05f, height, 0.02f, 22)
        .Lathe(Varied(Oak, 4, 0.1f),
            {{0.05f, height - 0.05f}, {0.04f, 0.3f}, {0.06f, 0.12f}, {0.2f, 0.05f}, {0.24f, 0}}, 12);
    const float half = radius * 0.8f;
    site.Solid({-half, 0, -half}, {half, height, half});
}

void AddChest(const Site& site, const Color32& color, float width, float height) {
    constexpr float Half = 0.24f;
    const float side = width / 2;
    site.Box(color, {-side, 0.08f, -Half}, {side, height, Half}, 0.02f)
        .Box(Varied(color, 2, 0.1f), {-side - 0.03f, height - 0.01f, -Half - 0.03f},
            {side + 0.03f, height + 0.04f, Half}, 0.015f);
    const int rows = std::max(static_cast<int>(height / 0.25f), 1);
    const float step = (height - 0.14f) / static_cast<float>(rows);
    for (int row = 0; row < rows; ++row) {
        const float y = 0.11f + step * static_cast<float>(row);
        site.Box(Varied(color, row + 3, 0.04f), {-side + 0.04f, y, -Half - 0.02f},
                {side - 0.04f, y + step - 0.025f, -Half + 0.02f}, 0.012f)
            .At({0, y + step / 2, -Half - 0.03f})
            .Ellipsoid(Mustard, Vector3(0.025f), 8);
    }
    AddLegs(site, color, side - 0.05f, Half - 0.05f, 0.1f);
    site.Solid({-side, 0, -Half}, {side, height, Half});
}

void AddBookcase(const Site& place, float width, float height) {
    const Site site = place.AsThing();
    constexpr float Half = 0.16f;
    constexpr float Board = 0.035f;
    constexpr std::array Covers = {Terracotta, Dusk, Mustard, Sage, Linen, Rose, Walnut};
    const float side = width / 2;
    site.Box(Oak, {-side, 0, -Half}, {-side + Board, height, Half}, 0.01f)
        .Box(Oak, {side - Board, 0, -Half}, {side, height, Half}, 0.01f)
        .Box(Varied(Oak, 4, 0.12f), {-side, 0, Half - 0.03f}, {side, height, Half}, 0);
    const int shelves = std::max(static_cast<int>(std::lround(height / 0.38f)), 1);
    const float step = (height - Board) / static_cast<float>(shelves);
    for (int shelf = 0; shelf <= shelves; ++shelf) {
        const float y = step * static_cast<float>(shelf);
        site.Box(Oak, {-side, y, -Half}, {side, y + Board, Half - 0.02f}, 0.01f);
        if (shelf == shelves)
            continue;
        float x = -side + Board + 0.02f;
        for (int book = 0; x < side - 0.22f; ++book) {
            const int number = shelf * 17 + book;
            const float thick = 0.035f + 0.012f * static_cast<float>(number * 5 % 3);
            const float tall = 0.2f + 0.025f * static_cast<float>(number * 7 % 4);
            if (number % 9 != 5)
                site.Box(Covers[static_cast<std::size_t>(number * 3 + shelf) % Covers.size()],
                    {x, y + Board, -Half + 0.04f}, {x + thick, y + Board + tall, Half - 0.04f}, 0.006f);
            x += number % 9 == 5 ? 0.1f : thick + 0.003f;
        }
        site.At({side - 0.12f, y + Board, 0})
            .Lathe(Covers[static_cast<std::size_t>(shelf + 1) % Covers.size()],
                {{0.025f, 0.16f}, {0.03f, 0.12f}, {0.06f, 0.07f}, {0.035f, 0}}, 10);
    }
    site.Solid({-side, 0, -Half}, {side, height, Half}, WallLayer);
}

void AddKitchen(const Site& site, const Color32& color, float width) {
    constexpr float Half = 0.3f;
    const float side = width / 2;
    site.Box(Coal, {-side + 0.03f, 0, -Half + 0.06f}, {side - 0.03f, 0.1f, Half}, 0.01f)
        .Box(color, {-side, 0.08f, -Half}, {side, 0.86f, Half}, 0.015f)
        .Box(Oak, {-side - 0.01f, 0.86f, -Half - 0.03f}, {side + 0.01f, 0.91f, Half}, 0.015f);
    const int doors = std::max(static_cast<int>(std::lround(width / 0.55f)), 1);
    const float step = width / static_cast<float>(doors);
    for (int i = 0; i < doors; ++i) {
        const float x = -side + step * static_cast<float>(i);
        site.Box(Varied(color, i, 0.03f), {x + 0.015f, 0.12f, -Half - 0.02f},
                {x + step - 0.015f, 0.83f, -Half + 0.01f}, 0.012f)
            .Box(Mustard, {x + step / 2 - 0.08f, 0.75f, -Half - 0.05f},
                {x + step / 2 + 0.08f, 0.775f, -Half - 0.02f}, 0.008f);
    }
    // A sink with a tap, and a hob with a pot.
    const float sink = -side + width * 0.28f;
    site.Box({188, 194, 200}, {sink - 0.25f, 0.9f, -0.19f}, {sink + 0.25f, 0.918f, 0.19f}, 0.008f)
        .Box({120, 130, 140}, {sink - 0.21f, 0.905f, -0.15f}, {sink + 0.21f, 0.922f, 0.15f}, 0.004f)
        .Box({188, 194, 200}, {sink - 0.015f, 0.9f, 0.2f}, {sink + 0.015f, 1.16f, 0.23f}, 0.008f)
        .Box({188, 194, 200}, {sink - 0.015f, 1.13f, 0.05f}, {sink + 0.015f, 1.16f, 0.23f}, 0.008f);
    const float hob = side - width * 0.24f;
    site.Box(Coal, {hob - 0.27f, 0.9f, -0.22f}, {hob + 0.27f, 0.92f, 0.2f}, 0.008f);
    for (const float x : {-0.13f, 0.13f}) {
        for (const float z : {-0.11f, 0.1f})
            site.At({hob + x, 0.92f, z}).Cylinder({128, 120, 124}, 0.075f, 0, 0.008f, 0.003f, 12);
    }
    site.At({hob - 0.13f, 0.92f, 0.1f})
        .Lathe(Terracotta,
            {{0, 0.17f}, {0.02f, 0.17f}, {0.02f, 0.14f}, {0.1f, 0.12f}, {0.1f, 0.12f}, {0.11f, 0}}, 12);
    // Crockery on a shelf above.
    const Site shelf = site.At({0, 0, Half}).OnWall().At({0, 0, -Half});
    shelf.Box(Oak, {-side + 0.1f, 1.5f, 0.06f}, {side - 0.1f, 1.54f, Half}, 0.01f);
    constexpr std::array Cups = {White, Terracotta, Dusk, Mustard, Sage};
    const int cups = static_cast<int>((width - 0.4f) / 0.2f);
    for (int i = 0; i < cups; ++i) {
        const float x = -side + 0.25f + 0.2f * static_cast<float>(i);
        const float tall = i % 3 == 0 ? 0.2f : 0.11f;
        shelf.At({x, 1.54f, 0.18f})
            .Lathe(Cups[static_cast<std::size_t>(i * 3) % Cups.size()],
                {{0, tall - 0.01f}, {0.05f, tall - 0.01f}, {0.055f, tall}, {0.055f, tall},
                    {0.06f, tall * 0.5f}, {0.035f, 0}},
                10);
    }
    site.Solid({-side, 0, -Half}, {side, 0.95f, Half});
}

// --- Decoration ---

void AddRug(const Site& site, const Color32& color, const Vector2& size) {
    const Vector2 half = size / 2.0f;
    site.Box(color, {-half.x, 0, -half.y}, {half.x, 0.018f, half.y}, 0.009f)
        .Box(Linen, {-half.x + 0.12f, 0.005f, -half.y + 0.12f}, {half.x - 0.12f, 0.024f, half.y - 0.12f},
            0.004f)
        .Box(color, {-half.x + 0.18f, 0.01f, -half.y + 0.18f}, {half.x - 0.18f, 0.03f, half.y - 0.18f},
            0.004f);
}

void AddRoundRug(const Site& site, const Color32& color, float radius) {
    site.Cylinder(color, radius, 0, 0.018f, 0.009f, 30)
        .Cylinder(Linen, radius * 0.82f, 0, 0.024f, 0.004f, 30)
        .Cylinder(Varied(color, 1, 0.1f), radius * 0.74f, 0, 0.03f, 0.004f, 30);
}

void AddFloorLamp(const Site& place, const Color32& shade) {
    const Site site = place.AsThing();
    site.Cylinder(Walnut, 0.16f, 0, 0.04f, 0.015f)
        .Cylinder(Walnut, 0.018f, 0.03f, 1.4f, 0.005f, 8)
        .Lathe(shade,
            {{0.13f, 1.68f}, {0.13f, 1.68f}, {0.23f, 1.34f}, {0.23f, 1.34f}, {0.21f, 1.34f}, {0.12f, 1.66f}},
            18)
        .At({0, 1.46f, 0})
        .Ellipsoid({255, 240, 200}, {0.06f, 0.07f, 0.06f}, 8);
    site.Solid({-0.12f, 0, -0.12f}, {0.12f, 1.6f, 0.12f});
}

void AddPendant(const Site& place, const Color32& shade, float length) {
    const Site site = place.AsThing();
    site.Cylinder(Coal, 0.01f, -length, 0, 0.002f, 6)
        .Lathe(shade,
            {{0.03f, -length + 0.06f}, {0.1f, -length}, {0.26f, -length - 0.16f}, {0.28f, -length - 0.22f},
                {0.28f, -length - 0.22f}, {0.26f, -length - 0.22f}, {0.09f, -length - 0.02f}},
            18)
        .At({0, -length - 0.14f, 0})
        .Ellipsoid({255, 240, 200}, Vector3(0.07f), 8);
}

void AddHouseplant(const Site& place, float height) {
    const Site site = place.AsThing();
    const float pot = 0.2f * std::sqrt(height);
    site.Lathe(Terracotta,
            {{pot * 0.85f, pot * 1.55f}, {pot, pot * 1.6f}, {pot, pot * 1.35f}, {pot * 0.9f, pot * 1.3f},
                {pot * 0.68f, 0}},
            14)
        .Cylinder({92, 70, 56}, pot * 0.86f, pot * 1.3f, pot * 1.5f, 0.01f, 12);
    constexpr int Count = 9;
    for (int i = 0; i < Count; ++i) {
        const float lean = i < 3 ? 12.0f : 34.0f;
        const float leaf = (height - pot * 1.5f) * (i < 3 ? 0.5f : 0.42f);
        site.At({0, pot * 1.45f, 0}, 360.0f * static_cast<float>(i) * 0.382f)
            .Tilted({lean, 0, 0})
            .At({0, leaf, 0})
            .Ellipsoid(Varied(Leaves, i, 0.14f), {0.085f * height, leaf, 0.03f}, 10);
    }
    site.Solid({-pot * 0.8f, 0, -pot * 0.8f}, {pot * 0.8f, height * 0.7f, pot * 0.8f});
}

void AddFireplace(const Site& place, float height) {
    constexpr Color32 Brick(184, 114, 92);
    constexpr float Depth = -0.45f;
    const Site site = place.OnWall().AsThing();
    site.Box(Stone, {-0.95f, 0, Depth - 0.3f}, {0.95f, 0.06f, 0}, 0.02f);
    for (int row = 0; row < 6; ++row) {
        const float y = 0.05f + 0.17f * static_cast<float>(row);
        for (const float side : {-1.0f, 1.0f})
            site.Box(Varied(Brick, row * 2 + (side > 0 ? 1 : 0), 0.06f), {side > 0 ? 0.42f : -0.8f, y, Depth},
                {side > 0 ? 0.8f : -0.42f, y + 0.17f, 0}, 0.014f);
    }
    site.Box(Coal, {-0.44f, 0.05f, -0.12f}, {0.44f, 1.08f, 0}, 0)
        .Box(Varied(Brick, 9), {-0.8f, 0.84f, Depth + 0.005f}, {0.8f, 1.07f, 0}, 0.014f)
        .Box(Walnut, {-0.95f, 1.07f, Depth - 0.1f}, {0.95f, 1.16f, 0}, 0.02f)
        .Box(Cream, {-0.6f, 1.14f, Depth + 0.1f}, {0.6f, height, 0}, 0.02f);
    for (const float x : {-0.14f, 0.12f})
        site.At({x, 0.13f, -0.26f}, x * 120)
            .Tilted({0, 0, 90})
            .Cylinder(Walnut, 0.055f, -0.24f, 0.24f, 0.01f, 8);
    site.At({0, 0.2f, -0.26f}).Ellipsoid({255, 170, 80}, {0.13f, 0.2f, 0.08f}, 8);
    site.At({0.07f, 0.18f, -0.29f}).Ellipsoid({255, 216, 120}, {0.07f, 0.13f, 0.05f}, 8);
    site.At({-0.55f, 1.16f, Depth + 0.04f})
        .Lathe(Dusk, {{0.03f, 0.26f}, {0.03f, 0.2f}, {0.08f, 0.1f}, {0.05f, 0}}, 12);
    site.Solid({-0.95f, 0, Depth}, {0.95f, height, 0}, WallLayer);
}

void AddPicture(const Site& place, const Color32& color, const Vector2& size) {
    const Site site = place.OnWall();
    // Only what can be seen from the room: the camera may be behind the wall, which it then looks through.
    constexpr float Depth = 0.04f;
    const auto addSheet = [&](const Color32& paint, float inset, float distance) {
        const Vector2 area = size - Vector2(2 * inset);
        site.Sheet({-area.x / 2, -area.y / 2, -distance}, {area.x, 0, 0}, {0, area.y, 0}, paint);
    };
    addSheet(Walnut, 0, Depth);
    addSheet(Linen, 0.05f, Depth + 0.004f);
    addSheet(color, 0.1f, Depth + 0.008f);
    for (const float side : {-1.0f, 1.0f}) {
        site.Sheet({side * size.x / 2, -size.y / 2, side > 0 ? -Depth : 0}, {0, 0, side * Depth},
            {0, size.y, 0}, Walnut);
        site.Sheet({-size.x / 2, side * size.y / 2, side > 0 ? -Depth : 0}, {size.x, 0, 0},
            {0, 0, side * Depth}, Walnut);
    }
    // The motif: bushes below a sun.
    const Site front = site.At({0, 0, -Depth - 0.01f}).Tilted({-90, 0, 0});
    const auto addDisc = [&](const Color32& paint, const Vector2& place, float radius, float distance) {
        front.At({place.x * size.x, distance, place.y * size.y}).Lathe(paint, {{0, 0}, {radius * size.y, 0}});
    };
    addDisc(Varied(Sage, 3, 0.1f), {-0.2f, -0.2f}, 0.14f, 0);
    addDisc(Varied(Sage, 5, 0.1f), {0, -0.22f}, 0.12f, 0.002f);
    addDisc(Mustard, {0.15f, 0.15f}, 0.08f, 0);
}

// --- Outdoors ---

void AddBush(const Site& site, float size, int number) {
    const auto turn = static_cast<float>(number);
    site.At({0, 0.38f * size, 0})
        .Ellipsoid(Varied(Leaves, number, 0.1f), Vector3(0.5f, 0.44f, 0.5f) * size, 14);
    site.At(Vector3(0.3f * std::cos(turn), 0.28f, 0.3f * std::sin(turn)) * size)
        .Ellipsoid(Varied(Leaves, number + 1, 0.12f), Vector3(0.36f, 0.32f, 0.36f) * size, 12);
    site.At(Vector3(-0.28f * std::cos(turn + 0.7f), 0.3f, -0.28f * std::sin(turn + 0.7f)) * size)
        .Ellipsoid(Varied(Leaves, number + 2, 0.12f), Vector3(0.36f, 0.34f, 0.34f) * size, 12);
}

void AddTree(const Site& site, float size, int number) {
    const Site tree = site.AsThing();
    const auto turn = static_cast<float>(number) * 1.7f;
    tree.Lathe(Wood,
        {{0, 1.9f * size}, {0.09f * size, 1.9f * size}, {0.12f * size, 0.7f * size}, {0.19f * size, 0}}, 10);
    tree.At({0, 2.2f * size, 0}).Ellipsoid(Varied(Leaves, number, 0.08f), Vector3(1, 0.92f, 1) * size, 16);
    tree.At(Vector3(0.42f * std::cos(turn), 2.85f, 0.42f * std::sin(turn)) * size)
        .Ellipsoid(Varied({118, 170, 104}, number, 0.08f), Vector3(0.68f) * size, 14);
    tree.At(Vector3(-0.55f * std::cos(turn), 1.95f, -0.55f * std::sin(turn)) * size)
        .Ellipsoid(Varied(Leaves, number + 3, 0.1f), Vector3(0.62f) * size, 12);
    tree.Solid(Vector3(-0.14f, 0, -0.14f) * size, Vector3(0.14f, 2, 0.14f) * size);
}

void AddPoplar(const Site& site, float height, int number) {
    const Site tree = site.AsThing();
    const float half = (height - 0.6f) / 2;
    tree.Cylinder(Wood, 0.1f, 0, 1, 0.02f, 8);
    tree.At({0, 0.6f + half, 0}).Ellipsoid(Varied({84, 140, 92}, number, 0.08f), {0.52f, half, 0.52f}, 14);
    tree.Solid({-0.15f, 0, -0.15f}, {0.15f, 2, 0.15f});
}

void AddPalm(const Site& place, float height, int number) {
    const Site site = place.AsThing();
    constexpr int Rings = 9;
    const float lean = 0.5f * std::sin(static_cast<float>(number) * 2.1f + 0.8f);
    const auto trunkAt = [&](float share) {
        return Vector3(lean * share * share, height * share, 0.15f * share);
    };
    for (int i = 0; i < Rings; ++i) {
        const float share = static_cast<float>(i) / Rings;
        const float radius = Lerp(0.17f, 0.1f, share);
        site.At(trunkAt(share))
            .Lathe(Varied({176, 136, 100}, i, 0.08f),
                {{0, height / Rings + 0.02f}, {radius * 1.15f, height / Rings + 0.02f}, {radius * 0.85f, 0}},
                10);
    }
    const Site top = site.At(trunkAt(1));
    constexpr int Fronds = 9;
    for (int i = 0; i < Fronds; ++i) {
        const Site frond = top.At({0, 0, 0}, 40.0f * static_cast<float>(i) + static_cast<float>(number) * 17);
        const Color32 color = Varied({112, 160, 88}, i + number, 0.12f);
        // A frond rises and then hangs down, in three segments.
        Vector2 from(0, 0);
        const std::array<Vector2, 3> ends = {
            Vector2(0.75f, i % 2 == 0 ? 0.38f : 0.18f), {1.4f, 0.12f}, {1.85f, -0.42f}};
        const std::array<float, 4> widths = {0.05f, 0.21f, 0.18f, 0.02f};
        for (std::size_t part = 0; part < ends.size(); ++part) {
            const Vector2 to = ends[part];
            const float start = widths[part];
            const float end = widths[part + 1];
            frond.Hexahedron(color,
                {Vector3(-start, from.y - 0.05f, from.x), {start, from.y - 0.05f, from.x},
                    {-start * 0.3f, from.y + 0.03f, from.x}, {start * 0.3f, from.y + 0.03f, from.x},
                    {-end, to.y - 0.05f, to.x}, {end, to.y - 0.05f, to.x}, {-end * 0.3f, to.y + 0.03f, to.x},
                    {end * 0.3f, to.y + 0.03f, to.x}},
                0.01f);
            from = to;
        }
    }
    for (int i = 0; i < 3; ++i)
        top.At({0, 0, 0}, 120.0f * static_cast<float>(i))
            .At({0, -0.08f, 0.14f})
            .Ellipsoid(Wood, Vector3(0.1f), 8);
    site.Solid({-0.16f, 0, -0.16f}, {0.16f, 2, 0.16f});
}

void AddHedge(const Site& site, float length, float height) {
    constexpr float Half = 0.24f;
    const int count = std::max(static_cast<int>(std::lround(length / 0.8f)), 1);
    const float step = length / static_cast<float>(count);
    for (int i = 0; i < count; ++i) {
        const float x = step * static_cast<float>(i);
        const float high = height + (i % 2 == 0 ? 0.03f : 0.0f);
        site.Box(
            Varied({86, 138, 84}, i, 0.07f), {x - 0.03f, 0, -Half}, {x + step + 0.03f, high, Half}, 0.11f);
    }
    site.Solid({0, 0, -Half}, {length, height, Half});
}

void AddFlowerBed(const Site& site, float length, int number) {
    site.Box({112, 84, 66}, {0, -0.02f, -0.3f}, {length, 0.09f, 0.3f}, 0.05f);
    const int count = static_cast<int>(length / 0.2f);
    for (int i = 0; i < count; ++i) {
        const int kind = i * 7 + number * 3;
        const float x = length * (static_cast<float>(i) + 0.5f) / static_cast<float>(count);
        const float z = i % 2 == 0 ? -0.12f : 0.13f;
        const float tall = 0.26f + 0.05f * static_cast<float>(kind % 4);
        site.At({x, 0.12f, z}).Ellipsoid(Varied(Leaves, kind, 0.12f), {0.13f, 0.13f, 0.13f}, 8);
        site.At({x, 0, z}).Cylinder(Varied(Leaves, kind + 1, 0.1f), 0.012f, 0.1f, tall, 0, 5);
        site.At({x, tall, z})
            .Ellipsoid(Petals[static_cast<std::size_t>(kind) % Petals.size()], {0.08f, 0.06f, 0.08f}, 8);
    }
}

void AddPot(const Site& site, const Color32& color, float size) {
    site.Lathe(color,
            {{0.2f * size, 0.36f * size}, {0.25f * size, 0.4f * size}, {0.25f * size, 0.32f * size},
                {0.22f * size, 0.3f * size}, {0.16f * size, 0}},
            14)
        .Cylinder({92, 70, 56}, 0.2f * size, 0.3f * size, 0.37f * size, 0.01f, 12);
    site.At({0, 0.62f * size, 0}).Ellipsoid(Leaves, Vector3(0.27f, 0.32f, 0.27f) * size, 12);
    for (int i = 0; i < 5; ++i)
        site.At({0, 0.62f * size, 0}, 72.0f * static_cast<float>(i))
            .At(Vector3(0, i % 2 == 0 ? 0.16f : 0.02f, -0.24f) * size)
            .Ellipsoid(Petals[static_cast<std::size_t>(i)], Vector3(0.06f * size), 8);
    site.Solid(Vector3(-0.2f, 0, -0.2f) * size, Vector3(0.2f, 0.8f, 0.2f) * size);
}

void AddLounger(const Site& site, const Color32& color) {
    for (const float x : {-0.33f, 0.33f})
        site.Box(Oak, {x - 0.03f, 0.24f, -0.95f}, {x + 0.03f, 0.31f, 0.9f}, 0.012f);
    AddLegs(site, Oak, 0.33f, 0.8f, 0.28f);
    for (int i = 0; i < 8; ++i) {
        const float z = -0.95f + 0.165f * static_cast<float>(i);
        site.Box(i % 2 == 0 ? color : White, {-0.35f, 0.3f, z}, {0.35f, 0.37f, z + 0.165f}, 0.02f);
    }
    const Site back = site.At({0, 0.3f, 0.36f}).Tilted({-48, 0, 0});
    for (int i = 0; i < 5; ++i) {
        const float z = 0.165f * static_cast<float>(i);
        back.Box(i % 2 == 0 ? color : White, {-0.35f, 0, z}, {0.35f, 0.07f, z + 0.165f}, 0.02f);
    }
    site.Solid({-0.36f, 0, -0.95f}, {0.36f, 0.35f, 0.9f});
}

void AddStreetLamp(const Site& place) {
    const Site site = place.AsThing();
    constexpr Color32 Iron(74, 84, 92);
    site.Lathe(Iron,
            {{0.035f, 2.9f}, {0.045f, 0.9f}, {0.08f, 0.7f}, {0.06f, 0.6f}, {0.09f, 0.25f}, {0.15f, 0.12f},
                {0.15f, 0}},
            12)
        .Lathe({255, 240, 204}, {{0.11f, 3.32f}, {0.17f, 3.3f}, {0.11f, 2.92f}, {0, 2.92f}}, 8)
        .Lathe(Iron, {{0, 3.52f}, {0.04f, 3.46f}, {0.22f, 3.32f}, {0.22f, 3.32f}, {0.1f, 3.3f}}, 8)
        .Lathe(Iron, {{0.1f, 2.95f}, {0.13f, 2.93f}, {0.04f, 2.84f}}, 8);
    site.Solid({-0.12f, 0, -0.12f}, {0.12f, 3, 0.12f});
}

void AddGardenBench(const Site& site, const Color32& color, float width) {
    const float half = width / 2;
    for (const float x : {-half + 0.08f, half - 0.08f})
        site.Box(color, {x - 0.03f, 0, -0.24f}, {x + 0.03f, 0.46f, -0.18f}, 0.012f)
            .Box(color, {x - 0.03f, 0, 0.18f}, {x + 0.03f, 0.95f, 0.24f}, 0.012f)
            .Box(color, {x - 0.035f, 0.62f, -0.26f}, {x + 0.035f, 0.67f, 0.22f}, 0.015f)
            .Box(color, {x - 0.025f, 0.44f, -0.24f}, {x + 0.025f, 0.64f, -0.19f}, 0.01f);
    for (int i = 0; i < 4; ++i) {
        const float z = -0.25f + 0.115f * static_cast<float>(i);
        site.Box(Varied(color, i), {-half, 0.44f, z}, {half, CushionHeight, z + 0.1f}, 0.015f);
    }
    for (const float y : {0.6f, 0.74f, 0.88f})
        site.Box(Varied(color, 7), {-half, y, 0.18f}, {half, y + 0.1f, 0.215f}, 0.015f);
    site.Solid({-half, 0, -0.25f}, {half, 0.48f, 0.25f}).Solid({-half, 0, 0.15f}, {half, 0.95f, 0.25f});
}

}
