#include "foundation/downloads/LoadedTexture.h"

#include "engine/core/Log.h"

namespace Quenlow::Zimbary::Gameplay::Utils {

LoadedTexture::LoadedTexture(Engine::ByteView file, const std::string& source) {
    try {
        Texture = Engine::Make<Engine::Texture>(Engine::Image::Decode(file));
    } catch (const Engine::FormatError& error) {
        Engine::Log::Warning("The picture " + source + " cannot be shown. " + error.what());
        const Engine::Color32 red(255, 0, 0);
        Texture = Engine::Make<Engine::Texture>(Engine::Image(8, 8, red));
        IsPlaceholder = true;
    }
}

}
