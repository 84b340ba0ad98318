#include "content/building/Roofs.h"

#include "content/building/Walls.h"

namespace Content {

using namespace Engine;

namespace {

constexpr float Thickness = 0.07f;

// The corners of a slab between a face and a copy of it, moved by `lower` at its lower edge and by `upper` at
// its upper one.
MeshBuilder::Corners SlabBetween(
    const std::array<Vector3, 4>& face, const Vector3& lower, const Vector3& upper) {
    // The face's corners are listed as lower left, lower right, upper right, upper left.
    return {face[0], face[1], face[3], face[2], face[0] + lower, face[1] + lower, face[3] + upper,
        face[2] + upper};
}

Vector3 NormalOf(const Slope& slope) {
    return Normalized(Cross(
        Lerp(slope.UpperLeft, slope.UpperRight, 0.5f) - slope.LowerLeft, slope.LowerRight - slope.LowerLeft));
}

// Adds the boards that are visible from below.
void AddUnderside(const Site& site, const Slope& slope, const Color32& color) {
    const Vector3 down = NormalOf(slope) * -0.06f;
    site.Hexahedron(color,
        SlabBetween({slope.LowerLeft, slope.LowerRight, slope.UpperRight, slope.UpperLeft}, down, down),
        0.01f);
}

// Adds overlapping rows of tiles as whole strips. The slope's upper and lower edge must have the same length.
void AddRows(const Site& site, const Slope& slope, const Color32& color) {
    constexpr float RowLength = 0.55f;
    const Vector3 normal = NormalOf(slope);
    const int rows =
        std::max(static_cast<int>(std::lround(Distance(slope.LowerLeft, slope.UpperLeft) / RowLength)), 1);
    for (int row = 0; row < rows; ++row) {
        const float from = static_cast<float>(row) / static_cast<float>(rows);
        const float to = static_cast<float>(row + 1) / static_cast<float>(rows);
        site.Hexahedron(Varied(color, row * 31, 0.06f),
            SlabBetween(
                {Lerp(slope.LowerLeft, slope.UpperLeft, from), Lerp(slope.LowerRight, slope.UpperRight, from),
                    Lerp(slope.LowerRight, slope.UpperRight, to), Lerp(slope.LowerLeft, slope.UpperLeft, to)},
                normal * (Thickness + 0.06f), normal * Thickness),
            0);
    }
}

// Adds a board along the edge of a slope.
void AddEdge(const Site& site, const Vector3& from, const Vector3& to, const Vector3& up, const Vector3& out,
    const Color32& color) {
    const Vector3 low = up * -0.13f;
    const Vector3 high = up * (Thickness + 0.07f);
    site.Hexahedron(color, {from + low, to + low, from + high, to + high, from + low + out, to + low + out,
                               from + high + out, to + high + out});
}

}

void AddTiles(const Site& site, const Slope& slope, const Color32& color) {
    constexpr float RowLength = 0.46f;
    constexpr float TileWidth = 0.58f;
    constexpr float Least = 0.02f;
    const Vector3 along = Normalized(slope.LowerRight - slope.LowerLeft);
    const Vector3 normal = NormalOf(slope);
    const Vector3 way = Cross(along, normal);
    const Vector3 up = way.y < 0 ? -way : way;
    const float length = Dot(slope.UpperLeft - slope.LowerLeft, up);
    const float width = Distance(slope.LowerLeft, slope.LowerRight);
    const auto rows = static_cast<int>(std::lround(length / RowLength));
    // In the distance the simplified tiles leave gaps. A sheet of their colour hides the boards there.
    const Vector3 lift = normal * 0.02f;
    site.Hexahedron(color,
        SlabBetween({slope.LowerLeft + lift, slope.LowerRight + lift, slope.UpperRight + lift,
                        slope.UpperLeft + lift},
            lift, lift),
        0);
    // The left and right end of the slope at a share of its height, measured from its lower left corner.
    const auto edgesAt = [&](float share) {
        return Vector2(Lerp(0, Dot(slope.UpperLeft - slope.LowerLeft, along), share),
            Lerp(width, Dot(slope.UpperRight - slope.LowerLeft, along), share));
    };
    for (int row = 0; row < rows; ++row) {
        const float from = static_cast<float>(row) / static_cast<float>(rows);
        const float to = static_cast<float>(row + 1) / static_cast<float>(rows);
        const Vector2 lower = edgesAt(from);
        const Vector2 upper = edgesAt(to);
        const float shift = row % 2 == 0 ? 0 : TileWidth / 2;
        for (int tile = 0; static_cast<float>(tile) * TileWidth - shift < width; ++tile) {
            const float start = static_cast<float>(tile) * TileWidth - shift;
            const float end = start + TileWidth;
            const Vector2 low(std::clamp(start, lower.x, lower.y), std::clamp(end, lower.x, lower.y));
            const Vector2 high(std::clamp(start, upper.x, upper.y), std::clamp(end, upper.x, upper.y));
            if (low.y - low.x < Least && high.y - high.x < Least)
                continue;
            const auto point = [&](float x, float share) {
                return slope.LowerLeft + along * x + up * (length * share);
            };
            site.Hexahedron(Varied(color, row * 31 + tile * 7, 0.07f),
                SlabBetween({point(low.x, from), point(low.y, from), point(high.y, to), point(high.x, to)},
                    normal * (Thickness + 0.045f), normal * Thickness),
                0.022f);
        }
    }
}

void AddRidge(
    const Site& site, const Vector3& from, const Vector3& to, const Color32& color, float pieceLength) {
    constexpr float Half = 0.13f;
    const Vector3 way = Normalized(to - from);
    const Vector3 side = Normalized(Cross(Axis::Up, way)) * Half;
    const Vector3 up = Cross(way, Normalized(side));
    const float length = Distance(from, to);
    const int count = std::max(static_cast<int>(std::lround(length / pieceLength)), 1);
    for (int i = 0; i < count; ++i) {
        const Vector3 start = from + way * (length * static_cast<float>(i) / static_cast<float>(count));
        const Vector3 end =
            from + way * (length * static_cast<float>(i + 1) / static_cast<float>(count) + 0.03f);
        const Vector3 foot = up * -0.05f;
        const Vector3 top = up * (Thickness + (i % 2 == 0 ? 0.12f : 0.105f));
        site.Hexahedron(Varied(color, i, 0.06f),
            {start + foot - side, start + foot + side, start + top - side * 0.45f, start + top + side * 0.45f,
                end + foot - side, end + foot + side, end + top - side * 0.45f, end + top + side * 0.45f},
            0.03f);
    }
}

void AddGableRoof(const Site& site, const Roof& roof) {
    const float pitch = roof.Rise / roof.Half.x;
    const float end = roof.Half.y + roof.Eaves * 0.8f;
    const Site outside = site.Outside();
    for (const float side : {-1.0f, 1.0f}) {
        const Vector3 low(side * (roof.Half.x + roof.Eaves), -pitch * roof.Eaves, 0);
        const Vector3 top(0, roof.Rise, 0);
        const Vector3 back(0, 0, end);
        Slope slope{low - back, low + back, top + back, top - back};
        if (side < 0)
            slope = {low + back, low - back, top - back, top + back};
        AddUnderside(outside, slope, roof.Trim);
        if (roof.IsPlain)
            AddRows(outside, slope, roof.Tiles);
        else
            AddTiles(outside, slope, roof.Tiles);
        const float half = Distance(low, top) / 2;
        site.At((low + top) / 2.0f)
            .Tilted({0, 0, -side * std::atan(pitch) * RadiansToDegrees})
            .Canopy({-half, -0.1f, -end}, {half, 0.1f, end});
        const Vector3 up = Normalized(Vector3(side * pitch, 1, 0));
        for (const float gable : {-1.0f, 1.0f}) {
            const Vector3 edge = back * gable;
            AddEdge(outside, low + edge, top + edge, up, {0, 0, gable * 0.07f}, roof.Trim);
        }
    }
    AddRidge(outside, {0, roof.Rise + 0.02f, -end - 0.04f}, {0, roof.Rise + 0.02f, end + 0.04f}, roof.Tiles,
        roof.IsPlain ? 2.0f : 0.5f);
    for (const float gable : {-1.0f, 1.0f}) {
        const float z = gable * roof.Half.y;
        const float inner = z - gable * WallThickness;
        site.Walls().Hexahedron(White,
            {Vector3(-roof.Half.x, 0, z), {roof.Half.x, 0, z}, {0, roof.Rise, z}, {0, roof.Rise, z},
                {-roof.Half.x, 0, inner}, {roof.Half.x, 0, inner}, {0, roof.Rise, inner},
                {0, roof.Rise, inner}},
            0);
    }
}

void AddDormer(const Site& site, float depth, const Color32& tiles) {
    constexpr float Half = 0.72f;
    constexpr float Height = 1;
    site.Walls().Box(White, {-Half, -0.5f, 0}, {Half, Height, depth}, 0);
    AddBlindWindow(site, {-0.4f, 0.08f, 0.8f, 0.8f});
    AddGableRoof(site.At({0, Height, depth / 2}),
        {.Half = {Half, depth / 2}, .Rise = 0.62f, .Eaves = 0.24f, .Tiles = tiles});
}

void AddHipRoof(const Site& site, const Roof& roof) {
    const Site outside = site.Outside();
    const float pitch = roof.Rise / roof.Half.x;
    const Vector2 eaves = roof.Half + Vector2(roof.Eaves);
    const float foot = -pitch * roof.Eaves;
    const float ridge = std::max(roof.Half.y - roof.Half.x, 0.0f);
    const auto corner = [&](float x, float z) { return Vector3(x * eaves.x, foot, z * eaves.y); };
    const Vector3 front(0, roof.Rise, -ridge);
    const Vector3 back(0, roof.Rise, ridge);
    for (const Slope& slope :
        {Slope{corner(-1, -1), corner(1, -1), front, front}, Slope{corner(1, 1), corner(-1, 1), back, back},
            Slope{corner(-1, 1), corner(-1, -1), front, back},
            Slope{corner(1, -1), corner(1, 1), back, front}})
        AddTiles(outside, slope, roof.Tiles);
    AddRidge(outside, front, back, roof.Tiles);
    for (const float x : {-1.0f, 1.0f}) {
        AddRidge(outside, corner(x, -1), front, roof.Tiles);
        AddRidge(outside, corner(x, 1), back, roof.Tiles);
    }
    // A horizontal soffit below the eaves, up to the walls.
    const float low = foot - 0.12f;
    const float high = foot + 0.02f;
    const Vector2 outer = eaves - Vector2(0.02f);
    const Vector2 inner = roof.Half - Vector2(WallThickness / 2);
    // The attic's floor. Without it, the sun would shine between the tiles into the rooms.
    outside.Box(roof.Trim, {-inner.x, -0.25f, -inner.y}, {inner.x, 0, inner.y}, 0);
    site.Canopy({-outer.x, low, -outer.y}, {outer.x, 0, outer.y});
    for (const float side : {-1.0f, 1.0f}) {
        outside.Box(roof.Trim, {-outer.x, low, side * inner.y}, {outer.x, high, side * outer.y}, 0.03f)
            .Box(roof.Trim, {side * inner.x, low, -inner.y}, {side * outer.x, high, inner.y}, 0.03f);
    }
}

void AddChimney(const Site& site, float height) {
    constexpr Color32 Brick(176, 104, 84);
    constexpr float Course = 0.2f;
    const int count = static_cast<int>(height / Course);
    for (int i = 0; i < count; ++i) {
        const float half = i % 2 == 0 ? 0.37f : 0.36f;
        const float low = Course * static_cast<float>(i);
        site.Box(Varied(Brick, i, 0.06f), {-half, low, -half}, {half, low + Course, half}, 0.02f);
    }
    const float top = Course * static_cast<float>(count);
    site.Box(Stone, {-0.46f, top, -0.46f}, {0.46f, top + 0.12f, 0.46f}, 0.03f);
    for (const float x : {-0.17f, 0.17f})
        site.At({x, 0, 0}).Lathe({196, 110, 78},
            {{0, top + 0.36f}, {0.09f, top + 0.4f}, {0.13f, top + 0.4f}, {0.13f, top + 0.4f},
                {0.1f, top + 0.3f}, {0.13f, top + 0.1f}},
            10);
}

}
