#pragma once

#include "engine/graphics/Sprite.h"

namespace Quenlow::Zimbary::Gameplay::Utils {

class Texture2DExtensions {
public:
    Texture2DExtensions() = delete;

    // A texture whose sides are shorter by this factor. The given one is destroyed.
    static Engine::Ref<Engine::Texture> DownSample(Engine::Ref<Engine::Texture> texture, float reduceFactor);

    // A sprite that shows the whole texture.
    static Engine::Ref<Engine::Sprite> ToSprite(const Engine::Ref<Engine::Texture>& texture);
};

class ImageUtils {
public:
    ImageUtils() = delete;

    // The same with a name, or none for no texture.
    static Engine::Ref<Engine::Sprite> Sprite(const Engine::Ref<Engine::Texture>& texture);
};

}
