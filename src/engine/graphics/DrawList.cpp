#include "engine/graphics/DrawList.h"

#include "engine/core/Error.h"

namespace Engine {

void DrawList::Clear() {
    _commands.clear();
    _vertices.clear();
    _indices.clear();
    _glyphs.clear();
    _placement = Matrix4(1);
    _clip.reset();
    _material = nullptr;
    ++_version;
}

std::optional<Rect> DrawList::VisibleArea() const {
    if (!_clip || glm::determinant(_placement) == 0)
        return {};
    const Matrix4 inverse = glm::inverse(_placement);
    Vector2 low(std::numeric_limits<float>::infinity());
    Vector2 high = -low;
    for (const Vector2& corner : {_clip->Min(), _clip->Max(), Vector2(_clip->Min().x, _clip->Max().y),
             Vector2(_clip->Max().x, _clip->Min().y)}) {
        const Vector2 place(TransformPoint(inverse, {corner, 0}));
        low = glm::min(low, place);
        high = glm::max(high, place);
    }
    return Rect::Between(low, high);
}

void DrawList::AddRectangle(const Rect& rectangle, const Color32& color) {
    AddTexture(rectangle, nullptr, color);
}

void DrawList::AddTexture(
    const Rect& rectangle, Ref<Texture> texture, const Color32& color, const Rect& coordinates) {
    const Vector2 low = rectangle.Min();
    const Vector2 high = rectangle.Max();
    const Vector2 from = coordinates.Min();
    const Vector2 to = coordinates.Max();
    const std::array<Vertex, 4> corners{
        {{{low.x, low.y, 0}, from, color}, {{low.x, high.y, 0}, {from.x, to.y}, color},
            {{high.x, high.y, 0}, to, color}, {{high.x, low.y, 0}, {to.x, from.y}, color}}};
    constexpr std::array<std::uint32_t, 6> Corners{0, 1, 2, 0, 2, 3};
    AddTriangles(corners, Corners, std::move(texture));
}

void DrawList::AddSprite(const Rect& rectangle, const Sprite& sprite, const Color32& color) {
    AddTexture(rectangle, sprite.Texture(), color, sprite.TextureCoordinates());
}

void DrawList::AddSlicedSprite(
    const Rect& rectangle, const Sprite& sprite, const Color32& color, float borderScale) {
    const SpriteBorder& border = sprite.Border();
    const Rect& source = sprite.Rectangle();
    const Vector2 size = sprite.Texture()->Size();
    // Borders that are too large for the rectangle shrink together, along both axes, so that round corners
    // stay round.
    const auto shrink = [](float length, float borders) { return borders > length ? length / borders : 1; };
    const float scale =
        borderScale * std::min(shrink(rectangle.Width, (border.Left + border.Right) * borderScale),
                          shrink(rectangle.Height, (border.Bottom + border.Top) * borderScale));
    // The edges of the three slices along one axis.
    const auto slice = [](float start, float length, float low, float high) {
        return std::array{start, start + low, start + length - high, start + length};
    };
    const auto x = slice(rectangle.X, rectangle.Width, border.Left * scale, border.Right * scale);
    const auto y = slice(rectangle.Y, rectangle.Height, border.Bottom * scale, border.Top * scale);
    const auto u = slice(source.X, source.Width, border.Left, border.Right);
    const auto v = slice(source.Y, source.Height, border.Bottom, border.Top);
    for (std::size_t row = 0; row < 3; ++row) {
        for (std::size_t column = 0; column < 3; ++column) {
            if (x[column + 1] <= x[column] || y[row + 1] <= y[row])
                continue;
            AddTexture(Rect::Between({x[column], y[row]}, {x[column + 1], y[row + 1]}), sprite.Texture(),
                color,
                Rect::Between(Vector2(u[column], v[row]) / size, Vector2(u[column + 1], v[row + 1]) / size));
        }
    }
}

void DrawList::AddTriangles(
    std::span<const Vertex> vertices, std::span<const std::uint32_t> indices, Ref<Texture> texture) {
    if (indices.empty())
        return;
    if (std::ranges::max(indices) >= vertices.size())
        throw ArgumentOutOfRangeError("indices");
    Triangles* last = _commands.empty() ? nullptr : std::get_if<Triangles>(&_commands.back().What);
    if (!last || last->Texture != texture || _commands.back().Clip != _clip ||
        _commands.back().Material != _material) {
        Triangles added;
        added.FirstVertex = static_cast<std::uint32_t>(_vertices.size());
        added.FirstIndex = static_cast<std::uint32_t>(_indices.size());
        added.Texture = std::move(texture);
        last = &std::get<Triangles>(_commands.emplace_back(std::move(added), _clip, _material).What);
    }
    for (const std::uint32_t index : indices)
        _indices.push_back(last->VertexCount + index);
    for (Vertex vertex : vertices) {
        vertex.Position = TransformPoint(_placement, vertex.Position);
        _vertices.push_back(vertex);
    }
    last->VertexCount += static_cast<std::uint32_t>(vertices.size());
    last->IndexCount += static_cast<std::uint32_t>(indices.size());
    ++_version;
}

void DrawList::AddGlyphs(
    Ref<GlyphSource> font, std::span<const Glyph> glyphs, float size, const Color32& color) {
    if (glyphs.empty())
        return;
    if (!font)
        throw ArgumentNullError("font");
    GlyphRun run{std::move(font), static_cast<std::uint32_t>(_glyphs.size()),
        static_cast<std::uint32_t>(glyphs.size()), size, color, _placement};
    _glyphs.insert(_glyphs.end(), glyphs.begin(), glyphs.end());
    _commands.emplace_back(std::move(run), _clip, _material);
    ++_version;
}

}
