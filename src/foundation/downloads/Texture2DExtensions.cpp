/*
 * Shrinks textures and wraps textures in sprites. DownSample replaces its input, so the caller
 * goes on with the returned texture alone. ImageUtils::Sprite builds on ToSprite but turns a
 * missing texture into a null result, where ToSprite throws.
 */
#include "foundation/downloads/Texture2DExtensions.h"

namespace Quenlow::Zimbary::Gameplay::Utils {

Engine::Ref<Engine::Texture> Texture2DExtensions::DownSample(
    Engine::Ref<Engine::Texture> texture, float reduceFactor) {
    // The cast drops the fraction: a width of 101 with a factor of 2 gives 50.
    const auto width = static_cast<int>(static_cast<float>(texture->Width()) / reduceFactor);
    const auto height = static_cast<int>(static_cast<float>(texture->Height()) / reduceFactor);
    const auto sampling = texture->Filter() == Engine::TextureFilter::Point ? Engine::Sampling::Point
                                                                            : Engine::Sampling::Smooth;
    const auto smaller = Engine::Make<Engine::Texture>(texture->Pixels().Scaled(width, height, sampling));
    smaller->SetFilter(Engine::TextureFilter::Point);
    smaller->SetName("DownSampledTexture");
    // Comes last because the size, filter and pixels are all read from the source above.
    Engine::Destroy(texture);
    return smaller;
}

Engine::Ref<Engine::Sprite> Texture2DExtensions::ToSprite(const Engine::Ref<Engine::Texture>& texture) {
    if (!texture)
        throw Engine::ArgumentNullError("texture");
    return Engine::Make<Engine::Sprite>(texture);
}

Engine::Ref<Engine::Sprite> ImageUtils::Sprite(const Engine::Ref<Engine::Texture>& texture) {
    if (!texture)
        return nullptr;
    auto sprite = Texture2DExtensions::ToSprite(texture);
    sprite->SetName("generated_sprite");
    return sprite;
}

}
