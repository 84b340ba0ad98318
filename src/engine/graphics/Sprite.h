#pragma once

#include "engine/graphics/Texture.h"

namespace Engine {

// The widths of a sprite's edges, which keep their size when the sprite is stretched, in pixels.
struct SpriteBorder {
    float Left = 0;
    float Bottom = 0;
    float Right = 0;
    float Top = 0;

    bool operator==(const SpriteBorder&) const = default;
};

// A rectangle of a texture, to be shown in the world or on a screen. Sprites never change.
class Sprite final : public Object {
public:
    static constexpr Vector2 Center{0.5f, 0.5f};

    // A sprite of the whole texture.
    explicit Sprite(Ref<Engine::Texture> texture, Vector2 pivot = Center, float pixelsPerUnit = 100);

    // The rectangle is in pixels from the texture's lower left. The pivot is a point of the rectangle, as a
    // fraction; it lies at the position of the object that shows the sprite.
    Sprite(Ref<Engine::Texture> texture, const Rect& rectangle, Vector2 pivot = Center,
        float pixelsPerUnit = 100, const SpriteBorder& border = {});

    const Ref<Engine::Texture>& Texture() const { return _texture; }

    const Rect& Rectangle() const { return _rectangle; }

    const Vector2& Pivot() const { return _pivot; }

    float PixelsPerUnit() const { return _pixelsPerUnit; }

    const SpriteBorder& Border() const { return _border; }

    bool HasBorder() const { return _border != SpriteBorder(); }

    // The size in units of the world.
    Vector2 Size() const { return _rectangle.Size() / _pixelsPerUnit; }

    // The rectangle as texture coordinates from 0 to 1.
    Rect TextureCoordinates() const;

private:
    Ref<Engine::Texture> _texture;
    Rect _rectangle;
    Vector2 _pivot;
    float _pixelsPerUnit;
    SpriteBorder _border;
};

}
