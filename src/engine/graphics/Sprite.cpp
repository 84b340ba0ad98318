#include "engine/graphics/Sprite.h"

namespace Engine {

Sprite::Sprite(Ref<Engine::Texture> texture, Vector2 pivot, float pixelsPerUnit)
    : Sprite(texture, Rect{0, 0, texture->Size().x, texture->Size().y}, pivot, pixelsPerUnit) {}

Sprite::Sprite(Ref<Engine::Texture> texture, const Rect& rectangle, Vector2 pivot, float pixelsPerUnit,
    const SpriteBorder& border)
    : _texture(std::move(texture))
    , _rectangle(rectangle)
    , _pivot(pivot)
    , _pixelsPerUnit(pixelsPerUnit)
    , _border(border) {
    if (!_texture)
        throw ArgumentNullError("texture");
    if (!(pixelsPerUnit > 0))
        throw ArgumentOutOfRangeError("pixelsPerUnit");
}

Rect Sprite::TextureCoordinates() const {
    const Vector2 size = _texture->Size();
    return {
        _rectangle.X / size.x, _rectangle.Y / size.y, _rectangle.Width / size.x, _rectangle.Height / size.y};
}

}
