#include "engine/graphics/Texture.h"

#include "engine/core/Clock.h"
#include "engine/core/Error.h"
#include "engine/core/Runtime.h"
#include "engine/graphics/Graphics.h"

namespace Engine {

void Texture::SetFilter(TextureFilter filter) {
    if (std::exchange(_filter, filter) != filter)
        ++_version;
}

RenderTexture::RenderTexture(int width, int height)
    : Texture(width, height) {
    if (width <= 0 || width > Image::LongestSide)
        throw ArgumentOutOfRangeError("width");
    if (height <= 0 || height > Image::LongestSide)
        throw ArgumentOutOfRangeError("height");
}

Image RenderTexture::ReadPixels() const {
    return Part<Graphics>().ReadPixels(*this);
}

bool RenderTexture::WasSeen() const {
    return _lastSeen >= Clock::FrameNumber() - 1;
}

void RenderTexture::MarkSeen() const {
    _lastSeen = Clock::FrameNumber();
}

}
