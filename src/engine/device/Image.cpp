#include "engine/device/Image.h"

#include "engine/core/Error.h"

#define STB_IMAGE_IMPLEMENTATION
#define STB_IMAGE_STATIC
#define STBI_ONLY_PNG
#define STBI_ONLY_JPEG
#define STBI_NO_STDIO
#include <stb/stb_image.h>

#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STB_IMAGE_WRITE_STATIC
#define STBI_WRITE_NO_STDIO
#include <stb/stb_image_write.h>

namespace Engine {

namespace {

// Four bytes a pixel, as files have them.
constexpr int Channels = 4;
static_assert(sizeof(Color32) == Channels);

int Nearest(float position, int size) {
    return std::clamp(static_cast<int>(std::floor(position)), 0, size - 1);
}

Color32 Mix(const Color32& a, const Color32& b, float part) {
    const auto mix = [part](std::uint8_t from, std::uint8_t to) {
        return static_cast<std::uint8_t>(std::lround(from + (to - from) * part));
    };
    return {mix(a.R, b.R), mix(a.G, b.G), mix(a.B, b.B), mix(a.A, b.A)};
}

// The colour at a position between the pixels' centres.
Color32 Between(const Image& image, float x, float y) {
    const float left = std::floor(x - 0.5F);
    const float top = std::floor(y - 0.5F);
    const int x0 = Nearest(left, image.Width());
    const int x1 = Nearest(left + 1, image.Width());
    const int y0 = Nearest(top, image.Height());
    const int y1 = Nearest(top + 1, image.Height());
    const float part = x - 0.5F - left;
    return Mix(Mix(image.At(x0, y0), image.At(x1, y0), part), Mix(image.At(x0, y1), image.At(x1, y1), part),
        y - 0.5F - top);
}

}

Image::Image(int width, int height, Color32 color)
    : _width(width)
    , _height(height) {
    if (width < 0 || width > LongestSide)
        throw ArgumentOutOfRangeError("width");
    if (height < 0 || height > LongestSide)
        throw ArgumentOutOfRangeError("height");
    _pixels.resize(static_cast<std::size_t>(width) * static_cast<std::size_t>(height), color);
}

Image Image::Decode(ByteView file) {
    const int size = static_cast<int>(std::min<std::size_t>(file.size(), std::numeric_limits<int>::max()));
    int width = 0;
    int height = 0;
    int channels = 0;
    // The size is looked at first: a few bytes can claim gigabytes.
    if (!stbi_info_from_memory(file.data(), size, &width, &height, &channels))
        throw FormatError("The bytes are no PNG or JPEG image.");
    if (width > LongestSide || height > LongestSide)
        throw FormatError("The image is too large.");
    const std::unique_ptr<stbi_uc, decltype(&stbi_image_free)> pixels(
        stbi_load_from_memory(file.data(), size, &width, &height, &channels, Channels), &stbi_image_free);
    if (!pixels)
        throw FormatError("The image is damaged: " + std::string(stbi_failure_reason()) + ".");
    Image image(width, height);
    std::memcpy(image._pixels.data(), pixels.get(), image._pixels.size() * Channels);
    return image;
}

Bytes Image::EncodePng() const {
    if (_pixels.empty())
        throw InvalidOperationError("An image without pixels cannot be written.");
    Bytes file;
    const auto append = [](void* to, void* data, int size) {
        const auto* bytes = static_cast<const std::uint8_t*>(data);
        static_cast<Bytes*>(to)->insert(static_cast<Bytes*>(to)->end(), bytes, bytes + size);
    };
    stbi_write_png_to_func(append, &file, _width, _height, Channels, _pixels.data(), _width * Channels);
    return file;
}

ByteView Image::Data() const {
    return {reinterpret_cast<const std::uint8_t*>(_pixels.data()), _pixels.size() * Channels};
}

Image Image::Scaled(int width, int height, Sampling sampling) const {
    Image scaled(width, height);
    if (_pixels.empty())
        return scaled;
    for (int y = 0; y < height; ++y) {
        const float fromY =
            (static_cast<float>(y) + 0.5F) * static_cast<float>(_height) / static_cast<float>(height);
        for (int x = 0; x < width; ++x) {
            const float fromX =
                (static_cast<float>(x) + 0.5F) * static_cast<float>(_width) / static_cast<float>(width);
            scaled.At(x, y) = sampling == Sampling::Point
                                  ? At(Nearest(fromX, _width), Nearest(fromY, _height))
                                  : Between(*this, fromX, fromY);
        }
    }
    return scaled;
}

}
