#include "content/building/Walls.h"

namespace Content {

using namespace Engine;

namespace {

// The width of the frames around windows and of those around outer doors.
constexpr float Trim = 0.1f;
constexpr float DoorTrim = 0.13f;
constexpr float Relief = 0.05f;

Vector3 Across(float x, float y, float z = 0) {
    return {x, y, z};
}

std::vector<Rect> HolesOf(const Wall& wall) {
    std::vector<Rect> holes = wall.Doors;
    holes.insert(holes.end(), wall.Windows.begin(), wall.Windows.end());
    return holes;
}

// The frame of an outer wall, for its inner side and what hangs there. The player's camera hides all that
// whole where it looks through the wall, from whichever side.
Site InnerSideOf(const Site& wall) {
    const Vector3 inner(0, 0, WallThickness);
    return wall.At(inner, 180).OnWall().At(inner, 180);
}

// Adds the inner faces of a hole in a wall, between two depths.
void AddReveal(const Site& site, const Rect& hole, float front, float back, const Color32& color) {
    const Vector2 low = hole.Min();
    const Vector2 high = hole.Max();
    const float depth = back - front;
    site.Sheet(Across(low.x, low.y, front), Across(0, 0, depth), Across(0, hole.Height), color)
        .Sheet(Across(high.x, low.y, back), Across(0, 0, -depth), Across(0, hole.Height), color)
        .Sheet(Across(low.x, high.y, back), Across(hole.Width, 0), Across(0, 0, -depth), color);
    if (low.y > 0)
        site.Sheet(Across(low.x, low.y, front), Across(hole.Width, 0), Across(0, 0, depth), color);
}

// Adds the wall's colliders. Only doors are left open: nobody can climb through a window.
void AddObstacle(const Site& site, const Wall& wall, float front, float back) {
    std::vector<Rect> doors = wall.Doors;
    std::ranges::sort(doors, {}, &Rect::X);
    float start = 0;
    for (const Rect& door : doors) {
        if (door.X > start)
            site.Solid({start, 0, front}, {door.X, wall.Height, back}, WallLayer);
        site.Solid({door.X, door.Max().y, front}, {door.Max().x, wall.Height, back}, WallLayer);
        start = door.Max().x;
    }
    if (wall.Length > start)
        site.Solid({start, 0, front}, {wall.Length, wall.Height, back}, WallLayer);
}

// Adds a frame around a hole, on a surface at z = 0 that faces -z. It includes a board below the hole if
// `isClosed` is set.
void AddFrame(const Site& site, const Rect& hole, const Color32& color, float width, bool isClosed) {
    const Vector2 low = hole.Min();
    const Vector2 high = hole.Max();
    const float foot = isClosed ? low.y - width : 0;
    site.Box(color, {low.x - width, foot, -Relief}, {low.x, high.y, 0.02f})
        .Box(color, {high.x, foot, -Relief}, {high.x + width, high.y, 0.02f})
        .Box(color, {low.x - width - 0.03f, high.y, -Relief - 0.02f},
            {high.x + width + 0.03f, high.y + width, 0.02f});
}

// Adds one shutter of a pair, with slats.
void AddShutter(const Site& site, const Color32& color, float width, float height) {
    constexpr float Slat = 0.12f;
    site.Box(color, {0, 0, -0.05f}, {width, height, 0});
    const int count = static_cast<int>((height - 0.16f) / Slat);
    for (int i = 0; i < count; ++i) {
        const float y = 0.08f + Slat * static_cast<float>(i);
        site.Box(
            Varied(color, 1, 0.08f), {0.06f, y, -0.075f}, {width - 0.06f, y + Slat - 0.03f, -0.04f}, 0.012f);
    }
}

void AddFlowerBox(const Site& site, float width) {
    constexpr std::array Petals = {
        Color32(226, 92, 92), Color32(248, 196, 92), Color32(244, 240, 232), Color32(222, 128, 170)};
    site.Box(Wood, {0, -0.22f, -0.3f}, {width, 0.02f, -0.06f}, 0.03f);
    const int count = static_cast<int>(width / 0.16f);
    for (int i = 0; i < count; ++i) {
        const float x = width * (static_cast<float>(i) + 0.5f) / static_cast<float>(count);
        const float high = i % 2 == 0 ? 0.1f : 0.16f;
        site.At({x, 0.04f, -0.18f}).Ellipsoid(Varied(Leaves, i, 0.1f), {0.12f, 0.1f, 0.12f}, 8);
        site.At({x, high, i % 3 == 0 ? -0.24f : -0.16f})
            .Ellipsoid(Petals[static_cast<std::size_t>(i * 7 / 2) % Petals.size()], Vector3(0.06f), 8);
    }
}

}

Color32 Varied(const Color32& color, int number, float by) {
    // A pseudo-random number from -1 to 1.
    const float mixed = std::sin(static_cast<float>(number) * 12.9898f + 4.1f) * 4375.85f;
    const float way = 2 * (mixed - std::floor(mixed)) - 1;
    const auto part = [&](std::uint8_t value) {
        return static_cast<std::uint8_t>(
            std::clamp(static_cast<float>(value) * (1 + by * way), 0.0f, 255.0f));
    };
    return {part(color.R), part(color.G), part(color.B), color.A};
}

void AddWall(const Site& site, const Wall& wall) {
    const EdgeShade outer{.Bottom = 0.14f, .Top = wall.IsUnderGable ? 0 : 0.16f};
    const std::vector<Rect> holes = HolesOf(wall);
    // The wall overlaps the edge of the floor.
    constexpr float Skirt = 0.08f;
    std::vector<Rect> cut = holes;
    for (Rect& hole : cut)
        hole.Y += Skirt;
    site.Walls().Sheet({0, -Skirt, 0}, {wall.Length, 0, 0}, {0, wall.Height + Skirt, 0}, White, outer, cut);
    // The inner side is measured from the wall's other end, and begins behind the adjoining wall.
    std::vector<Rect> seen;
    for (const Rect& hole : holes)
        seen.push_back({wall.Length - WallThickness - hole.Max().x, hole.Y, hole.Width, hole.Height});
    const Site inner = InnerSideOf(site);
    inner.Sheet({wall.Length - WallThickness, 0, WallThickness}, {2 * WallThickness - wall.Length, 0, 0},
        {0, wall.Height, 0}, wall.Inner, EdgeShade::All(0.16f), seen);
    for (const Rect& hole : holes)
        AddReveal(inner, hole, 0, WallThickness, White);
    AddObstacle(inner.Painted(wall.Inner), wall, 0, WallThickness);
    // The skirting board is interrupted at the doors.
    float start = WallThickness;
    for (std::size_t i = 0; i <= wall.Doors.size(); ++i) {
        const float end = i < wall.Doors.size() ? wall.Doors[i].X - Trim : wall.Length - WallThickness;
        if (end > start)
            inner.Box(White, {start, 0, WallThickness - 0.02f}, {end, 0.12f, WallThickness + 0.03f}, 0.01f);
        if (i < wall.Doors.size())
            start = wall.Doors[i].Max().x + Trim;
    }
}

void AddPartition(const Site& place, const Wall& wall) {
    const Site site = place.AsThing(Noticed::ByColliders);
    constexpr float Half = 0.07f;
    const Site room = site.Rooms();
    const EdgeShade shade = EdgeShade::All(0.16f);
    std::vector<Rect> seen;
    for (const Rect& hole : wall.Doors)
        seen.push_back({wall.Length - hole.Max().x, hole.Y, hole.Width, hole.Height});
    room.Sheet({0, 0, -Half}, {wall.Length, 0, 0}, {0, wall.Height, 0}, wall.Inner, shade, wall.Doors)
        .Sheet({wall.Length, 0, Half}, {-wall.Length, 0, 0}, {0, wall.Height, 0}, wall.Inner, shade, seen);
    for (const Rect& hole : wall.Doors) {
        AddReveal(room, hole, -Half, Half, White);
        AddFrame(room.At({0, 0, -Half}), hole, White, Trim, false);
        AddFrame(room.At({wall.Length, 0, Half}, 180),
            {wall.Length - hole.Max().x, 0, hole.Width, hole.Height}, White, Trim, false);
    }
    AddObstacle(site, wall, -Half, Half);
}

void AddWindow(const Site& wall, const Rect& hole, const WindowLook& look) {
    constexpr float Bar = 0.05f;
    constexpr float Depth = 0.1f;
    const Vector2 low = hole.Min();
    const Vector2 high = hole.Max();
    const Site outside = wall.Outside();
    AddFrame(outside, hole, look.Frame, Trim, true);
    outside.Box(
        look.Frame, {low.x - Trim - 0.05f, low.y - 0.09f, -0.14f}, {high.x + Trim + 0.05f, low.y, 0.04f});
    // The casement, and glazing bars between the panes.
    const Site casement = InnerSideOf(wall);
    const float middle = Depth - 0.03f;
    casement.Box(look.Frame, {low.x, low.y, middle}, {low.x + Bar, high.y, middle + 0.06f}, 0.01f)
        .Box(look.Frame, {high.x - Bar, low.y, middle}, {high.x, high.y, middle + 0.06f}, 0.01f)
        .Box(look.Frame, {low.x, low.y, middle}, {high.x, low.y + Bar, middle + 0.06f}, 0.01f)
        .Box(look.Frame, {low.x, high.y - Bar, middle}, {high.x, high.y, middle + 0.06f}, 0.01f);
    for (int i = 1; i < look.Columns; ++i) {
        const float x = low.x + hole.Width * static_cast<float>(i) / static_cast<float>(look.Columns);
        casement.Box(
            look.Frame, {x - 0.02f, low.y, middle + 0.01f}, {x + 0.02f, high.y, middle + 0.05f}, 0.008f);
    }
    for (int i = 1; i < look.Rows; ++i) {
        const float y = low.y + hole.Height * static_cast<float>(i) / static_cast<float>(look.Rows);
        casement.Box(
            look.Frame, {low.x, y - 0.02f, middle + 0.015f}, {high.x, y + 0.02f, middle + 0.045f}, 0.008f);
    }
    wall.Panes()
        .Sheet({low.x, low.y, Depth}, {hole.Width, 0, 0}, {0, hole.Height, 0}, White)
        .Sheet({high.x, low.y, Depth + 0.001f}, {-hole.Width, 0, 0}, {0, hole.Height, 0}, White);

    const Site inside = casement.At({high.x, 0, WallThickness}, 180);
    const Rect seen{0, hole.Y, hole.Width, hole.Height};
    AddFrame(inside, seen, White, 0.07f, true);
    inside.Box(White, {-0.12f, low.y - 0.06f, -0.16f}, {hole.Width + 0.12f, low.y, 0.04f});

    if (look.Shutters) {
        const float width = std::max(hole.Width / 2, 0.3f);
        AddShutter(outside.At({low.x - Trim - 0.05f - width, low.y - 0.04f, 0}), *look.Shutters, width,
            hole.Height + 0.08f);
        AddShutter(outside.At({high.x + Trim + 0.05f, low.y - 0.04f, 0}), *look.Shutters, width,
            hole.Height + 0.08f);
    }
    if (look.HasFlowers)
        AddFlowerBox(outside.At({low.x - 0.05f, low.y - 0.1f, 0}), hole.Width + 0.1f);
}

void AddBlindWindow(const Site& wall, const Rect& place, const WindowLook& look) {
    const Site outside = wall.Outside();
    const Vector2 low = place.Min();
    const Vector2 high = place.Max();
    AddFrame(outside, place, look.Frame, Trim * 0.8f, true);
    outside.Box(Glass, {low.x, low.y, -0.012f}, {high.x, high.y, 0.02f}, 0.002f);
    for (int i = 1; i < look.Columns; ++i) {
        const float x = Lerp(low.x, high.x, static_cast<float>(i) / static_cast<float>(look.Columns));
        outside.Box(look.Frame, {x - 0.02f, low.y, -0.03f}, {x + 0.02f, high.y, 0}, 0.008f);
    }
    for (int i = 1; i < look.Rows; ++i) {
        const float y = Lerp(low.y, high.y, static_cast<float>(i) / static_cast<float>(look.Rows));
        outside.Box(look.Frame, {low.x, y - 0.02f, -0.027f}, {high.x, y + 0.02f, 0}, 0.008f);
    }
}

void AddDoorFrame(const Site& wall, const Rect& hole, const Color32& color) {
    AddFrame(wall.Outside(), hole, color, DoorTrim, false);
    AddFrame(InnerSideOf(wall).At({hole.Max().x, 0, WallThickness}, 180), {0, 0, hole.Width, hole.Height},
        White, Trim, false);
}

void AddBoards(const Site& wall, float length, float from, float to, const std::vector<Rect>& holes) {
    constexpr float Height = 0.22f;
    // The boards end just behind the outer edge of a hole's frame, which is hardly thicker than they are.
    constexpr float Covered = 0.01f;
    const int count = static_cast<int>(std::ceil((to - from) / Height));
    for (int row = 0; row < count; ++row) {
        const float low = from + Height * static_cast<float>(row);
        const float high = std::min(low + Height, to);
        std::vector<Vector2> cut;
        for (const Rect& hole : holes) {
            const float frame = (hole.Y > 0 ? Trim : DoorTrim) - Covered;
            if (hole.Y < high - 0.01f && hole.Max().y > low + 0.01f)
                cut.emplace_back(hole.X - frame, hole.Max().x + frame);
        }
        std::ranges::sort(cut, {}, [](const Vector2& part) { return part.x; });
        cut.emplace_back(length, length);
        float start = 0;
        for (const Vector2& gap : cut) {
            if (gap.x > start) {
                MeshBuilder::Corners board;
                for (std::size_t i = 0; i < board.size(); ++i) {
                    const bool isTop = (i & 2) != 0;
                    board[i] = {(i & 1) != 0 ? gap.x : start, isTop ? high : low,
                        (i & 4) != 0 ? 0.01f : (isTop ? -0.01f : -0.045f)};
                }
                wall.Walls().Hexahedron(Varied({250, 250, 250}, row, 0.02f), board, 0.008f);
            }
            start = std::max(start, gap.y);
        }
    }
}

void AddPlanks(const Site& site, const Color32& color, const Vector2& from, const Vector2& to, float height,
    float width) {
    const float length = to.y - from.y;
    const int count = std::max(static_cast<int>(std::lround(length / width)), 1);
    for (int i = 0; i < count; ++i) {
        const float z = from.y + length * static_cast<float>(i) / static_cast<float>(count);
        site.Box(Varied(color, i), {from.x, height - 0.06f, z},
            {to.x, height, z + length / static_cast<float>(count)}, 0.008f);
    }
}

void AddCeiling(const Site& site, const Vector2& from, const Vector2& to, float height) {
    site.Rooms().Sheet({from.x, height, to.y}, {to.x - from.x, 0, 0}, {0, 0, from.y - to.y}, {250, 246, 238},
        EdgeShade::All(0.14f));
    site.Solid({from.x, height, from.y}, {to.x, height + 0.15f, to.y}, WallLayer);
}

void AddRailing(const Site& place, float length, const Color32& color, float height) {
    constexpr float Gap = 0.16f;
    const Site site = place.AsThing();
    site.Box(color, {-0.05f, 0, -0.05f}, {0.05f, height + 0.05f, 0.05f})
        .Box(color, {length - 0.05f, 0, -0.05f}, {length + 0.05f, height + 0.05f, 0.05f})
        .Box(color, {0, height - 0.08f, -0.045f}, {length, height, 0.045f})
        .Box(color, {0, 0.1f, -0.025f}, {length, 0.16f, 0.025f}, 0.01f);
    const int count = std::max(static_cast<int>(length / Gap), 1);
    for (int i = 1; i < count; ++i) {
        const float x = length * static_cast<float>(i) / static_cast<float>(count);
        site.Box(color, {x - 0.018f, 0.14f, -0.018f}, {x + 0.018f, height - 0.06f, 0.018f}, 0.005f);
    }
    site.Solid({0, 0, -0.05f}, {length, height, 0.05f});
}

void AddSteps(const Site& site, const Color32& color, float width, float height, int count, float depth,
    std::optional<Color32> below) {
    const float rise = height / static_cast<float>(count);
    for (int i = 1; i < count; ++i) {
        const float top = -rise * static_cast<float>(i);
        const float front = -depth * static_cast<float>(i);
        const Vector3 from(-width / 2, -height, front);
        const Vector3 to(width / 2, top, front + depth + 0.02f);
        const Color32 paint = Varied(color, i, 0.03f);
        // Below its board, a step has no faces inside the stairs: a camera there looks out through them.
        constexpr float Board = 0.08f;
        constexpr float Bevel = 0.025f;
        const float under = top - Board + Bevel + height;
        const Color32 face = below.value_or(paint);
        site.Box(paint, {from.x, top - Board, from.z}, to, Bevel)
            .Sheet(from, {width, 0, 0}, {0, under, 0}, face)
            .Sheet({from.x, from.y, to.z}, {0, 0, from.z - to.z}, {0, under, 0}, face)
            .Sheet({to.x, from.y, from.z}, {0, 0, to.z - from.z}, {0, under, 0}, face)
            .Solid(from, to, WallLayer);
    }
}

}
