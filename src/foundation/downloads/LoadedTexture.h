#pragma once

#include "engine/graphics/Texture.h"

namespace Quenlow::Zimbary::Gameplay::Utils {

// The picture of a PNG or JPEG file as a texture. What is no picture gives a placeholder, and a warning that
// names the source.
struct LoadedTexture {
    LoadedTexture(Engine::ByteView file, const std::string& source);

    Engine::Ref<Engine::Texture> Texture;
    bool IsPlaceholder = false;
};

}
