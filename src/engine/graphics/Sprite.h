#pragma once

#include "engine/graphics/Texture.h"

namespace Engine {

// Widths of the four edges of a sprite that keep their size when it is stretched, in pixels.
struct SpriteBorder {
    float Left = 0;
    float Bottom = 0;
    float Right = 0;
    float Top = 0;

    bool operator==(const SpriteBorder&) const = default;
};

// A rectangle of a texture, ready to be shown in the world or on a screen. It does not change once it is
// made.
class Sprite final : public Object {
public:
    static constexpr Vector2 Center{0.5f, 0.5f};

    // The whole texture.
    explicit Sprite(Ref<Engine::Texture> texture, Vector2 pivot = Center, float pixelsPerUnit = 100);

    // The rectangle is in pixels from the texture's lower left; the pivot is a fraction of it, and is what
    // lies at the place of the object that shows the sprite.
    Sprite(Ref<Engine::Texture> texture, const Rect& rectangle, Vector2 pivot = Center,
        float pixelsPerUnit = 100, const SpriteBorder& border = {});

    const Ref<Engine::Texture>& Texture() const { return _texture; }

    const Rect& Rectangle() const { return _rectangle; }

    const Vector2& Pivot() const { return _pivot; }

    float PixelsPerUnit() const { return _pixelsPerUnit; }

    const SpriteBorder& Border() const { return _border; }

    bool HasBorder() const { return _border != SpriteBorder(); }

    // Its size in the world.
    Vector2 Size() const { return _rectangle.Size() / _pixelsPerUnit; }

    // Its rectangle as texture coordinates from 0 to 1.
    Rect TextureCoordinates() const;

private:
    Ref<Engine::Texture> _texture;
    Rect _rectangle;
    Vector2 _pivot;
    float _pixelsPerUnit;
    SpriteBorder _border;
};

}
