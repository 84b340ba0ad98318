#include "content/building/MeshBuilder.h"

#include "engine/graphics/ClearView.h"

namespace Content {

using namespace Engine;

namespace {

// Width of the darkened band along a sheet's edge, and the distance from the edge at which the shade has half
// its strength.
constexpr float ShadeReach = 0.7f;
constexpr float ShadeMiddle = 0.25f;

Color32 Darker(const Color32& color, float light) {
    const auto part = [light](std::uint8_t value) {
        return static_cast<std::uint8_t>(std::lround(static_cast<float>(value) * light));
    };
    return {part(color.R), part(color.G), part(color.B), color.A};
}

// The positions along one side of a sheet where it needs vertices for the shading of its edges.
std::vector<float> CutsOf(float length, float shadeBefore, float shadeBehind) {
    std::vector<float> cuts{0, length};
    if (shadeBefore > 0)
        cuts.insert(cuts.end(), {ShadeMiddle, ShadeReach});
    if (shadeBehind > 0)
        cuts.insert(cuts.end(), {length - ShadeMiddle, length - ShadeReach});
    return cuts;
}

void Sort(std::vector<float>& cuts, float length) {
    constexpr float Least = 0.001f;
    std::erase_if(cuts, [length](float cut) { return cut < 0 || cut > length; });
    std::ranges::sort(cuts);
    const auto rest = std::ranges::unique(cuts, [](float a, float b) { return b - a < Least; });
    cuts.erase(rest.begin(), rest.end());
}

float LightAt(float distance, float shade) {
    if (distance < ShadeMiddle)
        return 1 - shade * (1 - 0.5f * distance / ShadeMiddle);
    return 1 - 0.5f * shade * (1 - Clamp01((distance - ShadeMiddle) / (ShadeReach - ShadeMiddle)));
}

}

std::uint32_t MeshBuilder::AddVertex(const Vector3& position, const Vector3& normal, const Color32& color) {
    _positions.push_back(position);
    _normals.push_back(normal);
    _colors.push_back(color);
    _places.push_back(
        _thing ? Vector2(_thing->Foot.x, _thing->Foot.z) + ClearView::BeyondTextures : Vector2(0));
    return static_cast<std::uint32_t>(_positions.size() - 1);
}

void MeshBuilder::AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c) {
    constexpr float Nothing = 1e-9f;
    const Vector3 front = Cross(_positions[b] - _positions[a], _positions[c] - _positions[a]);
    if (LengthSquared(front) < Nothing * Nothing)
        return;
    if (Dot(front, _normals[a] + _normals[b] + _normals[c]) < 0)
        std::swap(b, c);
    _indices.insert(_indices.end(), {a, b, c});
    if (_thing && _thing->Shape)
        _thing->Shape->Add(_positions[a], _positions[b], _positions[c]);
}

void MeshBuilder::AddQuad(std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d) {
    AddTriangle(a, b, c);
    AddTriangle(a, c, d);
}

void MeshBuilder::AddHexahedron(const Corners& corners, const Color32& color, float bevel) {
    constexpr float Flat = 1e-6f;
    constexpr std::array<std::size_t, 3> Axes = {1, 2, 4};
    Vector3 middle;
    for (const Vector3& corner : corners)
        middle += corner / 8.0f;

    const auto normalOf = [&](std::size_t corner, std::size_t axis) {
        const std::size_t base = corner & axis;
        const std::size_t u = axis == 1 ? 2 : 1;
        const std::size_t v = 7 - axis - u;
        const Vector3 across =
            Cross(corners[base | u | v] - corners[base], corners[base | u] - corners[base | v]);
        const Vector3 out =
            (corners[base] + corners[base | u] + corners[base | v] + corners[base | u | v]) / 4.0f - middle;
        if (LengthSquared(across) < Flat * Flat)
            return Normalized(out);
        return Normalized(Dot(across, out) < 0 ? -across : across);
    };

    // Each corner has three vertices, one for each face that meets there. They lie apart by the bevel.
    std::array<std::array<std::uint32_t, 3>, 8> vertices{};
    for (std::size_t corner = 0; corner < 8; ++corner) {
        for (std::size_t face = 0; face < 3; ++face) {
            Vector3 position = corners[corner];
            for (const std::size_t axis : Axes) {
                if (axis == Axes[face])
                    continue;
                const Vector3 edge = corners[corner ^ axis] - corners[corner];
                if (const float length = Length(edge); length > Flat)
                    position += edge * std::min(bevel / length, 0.5f);
            }
            vertices[corner][face] = AddVertex(position, normalOf(corner, Axes[face]), color);
        }
    }
    for (std::size_t face = 0; face < 3; ++face) {
        const std::size_t u = (face + 1) % 3;
        const std::size_t v = (face + 2) % 3;
        for (const std::size_t base : {std::size_t(0), Axes[face]}) {
            AddQuad(vertices[base][face], vertices[base | Axes[u]][face],
                vertices[base | Axes[u] | Axes[v]][face], vertices[base | Axes[v]][face]);
        }
        if (bevel <= 0)
            continue;
        // The bevels of the four edges along this axis.
        for (const std::size_t from : {std::size_t(0), Axes[u], Axes[v], Axes[u] | Axes[v]}) {
            const std::size_t to = from | Axes[face];
            AddQuad(vertices[from][u], vertices[to][u], vertices[to][v], vertices[from][v]);
        }
    }
    if (bevel > 0) {
        for (const auto& corner : vertices)
            AddTriangle(corner[0], corner[1], corner[2]);
    }
}

void MeshBuilder::AddSheet(const Vector3& corner, const Vector3& right, const Vector3& up,
    const Color32& color, const EdgeShade& shade, std::span<const Rect> holes) {
    const Vector2 size(Length(right), Length(up));
    const Vector3 alongX = right / size.x;
    const Vector3 alongY = up / size.y;
    const Vector3 normal = Cross(alongY, alongX);
    std::vector<float> columns = CutsOf(size.x, shade.Left, shade.Right);
    std::vector<float> rows = CutsOf(size.y, shade.Bottom, shade.Top);
    for (const Rect& hole : holes) {
        columns.insert(columns.end(), {hole.Min().x, hole.Max().x});
        rows.insert(rows.end(), {hole.Min().y, hole.Max().y});
    }
    Sort(columns, size.x);
    Sort(rows, size.y);

    const auto first = static_cast<std::uint32_t>(_positions.size());
    for (const float y : rows) {
        for (const float x : columns) {
            const float light = LightAt(x, shade.Left) * LightAt(size.x - x, shade.Right) *
                                LightAt(y, shade.Bottom) * LightAt(size.y - y, shade.Top);
            AddVertex(corner + alongX * x + alongY * y, normal, Darker(color, light));
        }
    }
    const auto width = static_cast<std::uint32_t>(columns.size());
    for (std::uint32_t row = 0; row + 1 < rows.size(); ++row) {
        for (std::uint32_t column = 0; column + 1 < width; ++column) {
            const Vector2 middle =
                Vector2(columns[column] + columns[column + 1], rows[row] + rows[row + 1]) / 2.0f;
            if (std::ranges::any_of(holes, [&](const Rect& hole) { return hole.Contains(middle); }))
                continue;
            const std::uint32_t lower = first + row * width + column;
            AddQuad(lower, lower + width, lower + width + 1, lower + 1);
        }
    }
}

void MeshBuilder::AddLathe(
    std::span<const Vector2> outline, const Matrix4& place, const Color32& color, int segments) {
    constexpr float Least = 1e-5f;
    const auto outOf = [&](std::size_t point) {
        const Vector2 way = outline[point + 1] - outline[point];
        return Length(way) < Least ? Vector2(0) : Vector2(-way.y, way.x) / Length(way);
    };
    const auto first = static_cast<std::uint32_t>(_positions.size());
    for (std::size_t i = 0; i < outline.size(); ++i) {
        Vector2 out = i + 1 < outline.size() ? outOf(i) : Vector2(0);
        if (i > 0)
            out += outOf(i - 1);
        out = Normalized(out);
        for (int segment = 0; segment <= segments; ++segment) {
            const float angle =
                360 * DegreesToRadians * static_cast<float>(segment) / static_cast<float>(segments);
            const Vector3 way(std::sin(angle), 0, std::cos(angle));
            AddVertex(TransformPoint(place, way * outline[i].x + Axis::Up * outline[i].y),
                Normalized(TransformVector(place, way * out.x + Axis::Up * out.y)), color);
        }
    }
    const auto width = static_cast<std::uint32_t>(segments + 1);
    for (std::uint32_t row = 0; row + 1 < outline.size(); ++row) {
        for (std::uint32_t segment = 0; segment + 1 < width; ++segment) {
            const std::uint32_t upper = first + row * width + segment;
            AddQuad(upper, upper + 1, upper + width + 1, upper + width);
        }
    }
}

Ref<Mesh> MeshBuilder::Finish() const {
    auto mesh = Make<Mesh>(_positions, _normals, _places, _indices);
    mesh->SetColors(_colors);
    return mesh;
}

}
