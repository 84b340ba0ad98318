#pragma once

#include "engine/graphics/Sprite.h"

namespace Quenlow::Zimbary::Gameplay::Utils {

class Texture2DExtensions {
public:
    Texture2DExtensions() = delete;

    // Returns a texture with width and height divided by this factor. Destroys the given one.
    static Engine::Ref<Engine::Texture> DownSample(Engine::Ref<Engine::Texture> texture, float reduceFactor);

    // Creates a sprite that shows the whole texture.
    static Engine::Ref<Engine::Sprite> ToSprite(const Engine::Ref<Engine::Texture>& texture);
};

class ImageUtils {
public:
    ImageUtils() = delete;

    // Creates a named sprite, or returns none if there is no texture.
    static Engine::Ref<Engine::Sprite> Sprite(const Engine::Ref<Engine::Texture>& texture);
};

}
