#pragma once

#include "engine/graphics/Texture.h"

namespace Quenlow::Zimbary::Gameplay::Utils {

// A texture from a PNG or JPEG file. If the file is not a valid image, the texture is a placeholder, and a
// warning names the source.
struct LoadedTexture {
    LoadedTexture(Engine::ByteView file, const std::string& source);

    Engine::Ref<Engine::Texture> Texture;
    bool IsPlaceholder = false;
};

}
