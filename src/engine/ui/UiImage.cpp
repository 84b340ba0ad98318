/*
 * Draws coloured or textured rectangles and, for a partial fill, a cut piece of them. The setters
 * store a value and mark the graphic, and the new look appears once Paint runs. Paint first
 * settles the area, then either hands it to PaintPart or adds the whole picture. Only a change of
 * sprite marks the layout too, because MeasureLayout reads nothing else that can change.
 */
#include "engine/ui/UiImage.h"

namespace Engine {

namespace {

using Vertex = DrawList::Vertex;

// Where a ray from the middle of a square from -1 to 1 meets its edge. The angle goes clockwise from the top.
Vector2 EdgeAt(float degrees) {
    // Dividing by the larger component puts that one on 1 or -1: 90 degrees gives (1, 0), and 45
    // degrees gives the corner (1, 1).
    const float angle = degrees * DegreesToRadians;
    const Vector2 direction(std::sin(angle), std::cos(angle));
    return direction / std::max(std::abs(direction.x), std::abs(direction.y));
}

}

void UiImage::SetSprite(Ref<Engine::Sprite> sprite) {
    if (_sprite == sprite)
        return;
    _sprite = std::move(sprite);
    MarkForDrawing();
    MarkForLayout();
}

void UiImage::SetPreservesAspect(bool preservesAspect) {
    _preservesAspect = preservesAspect;
    MarkForDrawing();
}

void UiImage::SetFill(Engine::FillMethod method, FillOrigin origin, bool isClockwise) {
    _fillMethod = method;
    _fillOrigin = origin;
    _isClockwise = isClockwise;
    MarkForDrawing();
}

void UiImage::SetFillAmount(float amount) {
    amount = Clamp01(amount);
    // The comparison is with the clamped value, so setting 1.5 on a full image marks nothing.
    if (std::exchange(_fillAmount, amount) != amount)
        MarkForDrawing();
}

std::optional<LayoutSize> UiImage::MeasureLayout(int axis) const {
    // Plain colours and sprites with borders can have any size.
    if (!_sprite || _sprite->HasBorder())
        return {};
    return LayoutSize{0, _sprite->Rectangle().Size()[axis], 0};
}

void UiImage::Paint(DrawList& list, const Engine::Color& color) {
    Rect area = Rectangle().Area();
    if (_sprite && _preservesAspect) {
        const Vector2 size = _sprite->Rectangle().Size();
        // The smaller ratio makes the whole sprite fit. A 50 by 50 sprite in a 200 by 100 area
        // gets min(4, 2) = 2, so it is drawn 100 by 100 around the same centre.
        const float scale = std::min(area.Width / size.x, area.Height / size.y);
        const Vector2 corner = area.Center() - size * (scale * 0.5f);
        area = {corner.x, corner.y, size.x * scale, size.y * scale};
    }
    // A full amount takes the ordinary branches below even with a fill method set, so PaintPart
    // sees only amounts below 1.
    if (_fillMethod != Engine::FillMethod::None && _fillAmount < 1)
        PaintPart(list, area, color);
    else if (!_sprite)
        list.AddRectangle(area, color);
    else if (_sprite->HasBorder())
        list.AddSlicedSprite(area, *_sprite, color);
    else
        list.AddSprite(area, *_sprite, color);
}

void UiImage::PaintPart(DrawList& list, const Rect& area, const Engine::Color& color) const {
    if (_fillAmount <= 0)
        return;
    const Ref<Texture> texture = _sprite ? _sprite->Texture() : nullptr;
    const Rect picture = _sprite ? _sprite->TextureCoordinates() : Rect{0, 0, 1, 1};
    // Takes a part given in fractions of the whole. Applying the same fractions to the area and to
    // the picture crops the picture instead of squeezing it.
    const auto partOf = [](const Rect& whole, const Rect& part) {
        return Rect{whole.X + whole.Width * part.X, whole.Y + whole.Height * part.Y, whole.Width * part.Width,
            whole.Height * part.Height};
    };
    if (_fillMethod != Engine::FillMethod::Radial) {
        // Only the far side is tested, so any other origin counts as the left or the bottom. From
        // the right with 0.25, the part starts at 0.75 and is 0.25 wide.
        const bool isFromEnd = _fillMethod == Engine::FillMethod::Horizontal
                                   ? _fillOrigin == FillOrigin::Right
                                   : _fillOrigin == FillOrigin::Top;
        const float start = isFromEnd ? 1 - _fillAmount : 0;
        const Rect part = _fillMethod == Engine::FillMethod::Horizontal ? Rect{start, 0, _fillAmount, 1}
                                                                        : Rect{0, start, 1, _fillAmount};
        list.AddTexture(partOf(area, part), texture, color, partOf(picture, part));
        return;
    }

    // A fan of triangles around the middle, with the corners that it passes.
    const std::array<float, 4> starts{180, 90, 0, 270};
    // The table is indexed by the enum's value, so its order must stay that of FillOrigin: bottom,
    // right, top, left.
    const float start = starts[static_cast<std::size_t>(_fillOrigin)];
    const float turn = (_isClockwise ? 360 : -360) * _fillAmount;
    std::vector<float> angles{start};
    for (int corner = 0; corner < 4; ++corner) {
        const float angle = 45 + 90 * static_cast<float>(corner);
        // The distance from the start to this corner in the direction of the turn. A corner within
        // the turn needs a vertex of its own, or the triangle there would cut it off. Clockwise
        // from the top with 0.5, the turn of 180 passes the corners at 45 and 135.
        const float way = WrapAngle(_isClockwise ? angle - start : start - angle);
        if (way > 0 && way < std::abs(turn))
            angles.push_back(start + std::copysign(way, turn));
    }
    // Corners were found in a fixed order, not in that of the turn. Anticlockwise from 180, 45 is
    // found before 135 but is passed after it. The end of the turn is the farthest, so it can
    // follow unsorted.
    std::ranges::sort(angles, {}, [start](float angle) { return std::abs(angle - start); });
    angles.push_back(start + turn);

    std::vector<Vertex> vertices;
    const auto add = [&](const Vector2& place) {
        // From the square of -1 to 1 to fractions of 0 to 1, which place the vertex in the area
        // and in the picture alike.
        const Vector2 fraction = place * 0.5f + 0.5f;
        vertices.push_back(
            {{area.Min() + area.Size() * fraction, 0}, picture.Min() + picture.Size() * fraction, color});
    };
    // The middle has to be vertex 0, since every triangle below starts from it.
    add({});
    for (const float angle : angles)
        add(EdgeAt(angle));
    std::vector<std::uint32_t> indices;
    for (std::uint32_t i = 2; i < vertices.size(); ++i)
        indices.insert(indices.end(), {0, i - 1, i});
    list.AddTriangles(vertices, indices, texture);
}

void RawImage::SetTexture(Ref<Engine::Texture> texture) {
    if (_texture == texture)
        return;
    _texture = std::move(texture);
    MarkForDrawing();
}

void RawImage::SetCoordinates(const Rect& coordinates) {
    _coordinates = coordinates;
    MarkForDrawing();
}

void RawImage::Paint(DrawList& list, const Engine::Color& color) {
    list.AddTexture(Rectangle().Area(), _texture, color, _coordinates);
}

}
