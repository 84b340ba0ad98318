/*
 * Turns shapes into coloured triangles and appends them to the draw list that the brush refers to.
 * The gradients come from giving the corners of a triangle different colours. Composite shapes
 * such as clouds and houses are put together from the simpler ones. No depth is set apart from
 * zero, so callers paint from back to front.
 */
#include "content/clips/Brush.h"

namespace Content {

using namespace Engine;

namespace {

constexpr float Pi = std::numbers::pi_v<float>;

DrawList::Vertex VertexAt(const Vector2& place, const Color32& color) {
    return {{place, 0}, {}, color};
}

}

void Brush::Sky(const Color32& below, const Color32& above, float from, float to) const {
    const std::array corners = {VertexAt({0, from}, below), VertexAt({_size.x, from}, below),
        VertexAt({_size.x, to}, above), VertexAt({0, to}, above)};
    // Both triangles share the diagonal from the lower left to the upper right corner.
    constexpr std::array<std::uint32_t, 6> Triangles = {0, 1, 2, 0, 2, 3};
    _list.AddTriangles(corners, Triangles);
}

void Brush::Shape(std::span<const Vector2> corners, const Color32& color) const {
    std::vector<DrawList::Vertex> vertices;
    std::vector<std::uint32_t> indices;
    for (const Vector2& corner : corners)
        vertices.push_back(VertexAt(corner, color));
    // Each triangle starts at corner 0, so five corners give (0, 1, 2), (0, 2, 3) and (0, 3, 4).
    // This fills the outline correctly only if it is convex; fewer than three corners give no
    // triangle.
    for (std::uint32_t i = 2; i < vertices.size(); ++i)
        indices.insert(indices.end(), {0, i - 1, i});
    _list.AddTriangles(vertices, indices);
}

void Brush::Fan(
    const Vector2& center, const Vector2& radii, const Color32& middle, const Color32& edge) const {
    constexpr std::uint32_t Corners = 40;
    std::vector<DrawList::Vertex> vertices = {VertexAt(center, middle)};
    std::vector<std::uint32_t> indices;
    for (std::uint32_t i = 0; i < Corners; ++i) {
        const float angle = 2 * Pi * static_cast<float>(i) / Corners;
        vertices.push_back(VertexAt(center + radii * Vector2(std::cos(angle), std::sin(angle)), edge));
        // Vertex 0 is the middle, so the rim starts at 1. The remainder closes the ring: the last
        // triangle, for i = 39, is (0, 40, 1).
        indices.insert(indices.end(), {0, i + 1, (i + 1) % Corners + 1});
    }
    _list.AddTriangles(vertices, indices);
}

void Brush::Ellipse(const Vector2& center, const Vector2& radii, const Color32& color) const {
    Fan(center, radii, color, color);
}

void Brush::Glow(const Vector2& center, float radius, const Color32& color) const {
    // The edge keeps the colour and loses only its opacity, so the glow does not darken on its way
    // out.
    Fan(center, Vector2(radius), color, {color.R, color.G, color.B, 0});
}

void Brush::Line(const Vector2& from, const Vector2& to, float width, const Color32& color) const {
    // The ends must differ, as a way of length zero has no direction.
    const Vector2 way = glm::normalize(to - from);
    const Vector2 side = Vector2(-way.y, way.x) * (width / 2);
    Shape({from + side, from - side, to - side, to + side}, color);
}

void Brush::Hills(float level, float swing, float waves, float shift, const Color32& color) const {
    constexpr std::uint32_t Steps = 48;
    std::vector<DrawList::Vertex> vertices;
    std::vector<std::uint32_t> indices;
    for (std::uint32_t i = 0; i <= Steps; ++i) {
        const float part = static_cast<float>(i) / Steps;
        const float angle = part * waves * 2 * Pi + shift;
        // The second sine makes the hills uneven. Together they stay within 1.35 times `swing` of
        // `level`.
        const float top = level + swing * (std::sin(angle) + 0.35f * std::sin(angle * 2.3f + 1));
        vertices.push_back(VertexAt({part * _size.x, 0}, color));
        vertices.push_back(VertexAt({part * _size.x, top}, color));
        // Each step adds a lower vertex with an even index and an upper one with an odd index. Two
        // triangles join them to the previous pair: for i = 1 they are (0, 1, 2) and (2, 1, 3).
        if (i > 0)
            indices.insert(indices.end(), {2 * i - 2, 2 * i - 1, 2 * i, 2 * i, 2 * i - 1, 2 * i + 1});
    }
    _list.AddTriangles(vertices, indices);
}

void Brush::Cloud(const Vector2& place, float size, const Color32& color) const {
    // This puff is the widest, so the cloud reaches `size` to either side of `place`.
    Ellipse(place, Vector2(size, size * 0.34f), color);
    Disc(place + Vector2(-size * 0.3f, size * 0.2f), size * 0.34f, color);
    Disc(place + Vector2(size * 0.2f, size * 0.28f), size * 0.42f, color);
}

void Brush::House(const Vector2& place, const Vector2& size, const Color32& wall, const Color32& roof,
    const Color32& window) const {
    Box({place.x - size.x / 2, place.y, size.x, size.y}, wall);
    const float eaves = place.y + size.y;
    Shape({{place.x - size.x * 0.62f, eaves}, {place.x + size.x * 0.62f, eaves},
              {place.x, eaves + size.x * 0.55f}},
        roof);
    // The windows take their height from the width of the house, so a very low, wide house would
    // push them above its eaves.
    for (const float side : {-0.24f, 0.24f})
        Box({place.x + (side - 0.09f) * size.x, place.y + size.y * 0.5f, size.x * 0.18f, size.x * 0.22f},
            window);
}

}
