#include "engine/device/Image.h"

#include "engine/core/Error.h"

#include <cstring>
#include <png.h>
#include <turbojpeg.h>

namespace Engine {

namespace {

// Bytes per pixel, in the RGBA layout that the libraries use.
constexpr int Channels = 4;
static_assert(sizeof(Color32) == Channels);

// An empty image of the size that a file's header claims. The size is checked first, since a few bytes can
// claim gigabytes.
Image ImageForHeader(long width, long height) {
    if (width < 1 || height < 1)
        throw FormatError("The image has no pixels.");
    if (width > Image::LongestSide || height > Image::LongestSide)
        throw FormatError("The image is too large.");
    return Image(static_cast<int>(width), static_cast<int>(height));
}

[[noreturn]] void ThrowDamaged(const std::string& why) {
    throw FormatError("The image is damaged: " + why + ".");
}

Image DecodePng(ByteView file) {
    png_image png = {};
    png.version = PNG_IMAGE_VERSION;
    const std::unique_ptr<png_image, decltype(&png_image_free)> owner(&png, &png_image_free);
    if (!png_image_begin_read_from_memory(&png, file.data(), file.size()))
        ThrowDamaged(png.message);
    png.format = PNG_FORMAT_RGBA;
    Image image = ImageForHeader(png.width, png.height);
    if (!png_image_finish_read(&png, nullptr, &image.At(0, 0), 0, nullptr))
        ThrowDamaged(png.message);
    return image;
}

Image DecodeJpeg(ByteView file) {
    const std::unique_ptr<void, decltype(&tjDestroy)> jpeg(tjInitDecompress(), &tjDestroy);
    int width = 0;
    int height = 0;
    int sampling = 0;
    int colors = 0;
    if (tjDecompressHeader3(jpeg.get(), file.data(), file.size(), &width, &height, &sampling, &colors) != 0)
        ThrowDamaged(tjGetErrorStr2(jpeg.get()));
    Image image = ImageForHeader(width, height);
    auto* pixels = reinterpret_cast<unsigned char*>(&image.At(0, 0));
    // The library also reports small faults, which the files of many cameras have. Only fatal errors count.
    if (tjDecompress2(jpeg.get(), file.data(), file.size(), pixels, width, 0, height, TJPF_RGBA,
            TJFLAG_LIMITSCANS) != 0 &&
        tjGetErrorCode(jpeg.get()) == TJERR_FATAL)
        ThrowDamaged(tjGetErrorStr2(jpeg.get()));
    return image;
}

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
    const std::string_view start = TextOf(file);
    if (start.starts_with("\x89PNG"))
        return DecodePng(file);
    if (start.starts_with("\xFF\xD8"))
        return DecodeJpeg(file);
    throw FormatError("The bytes are no PNG or JPEG image.");
}

Bytes Image::EncodePng() const {
    if (_pixels.empty())
        throw InvalidOperationError("An image without pixels cannot be written.");
    png_image png = {};
    png.version = PNG_IMAGE_VERSION;
    png.width = static_cast<png_uint_32>(_width);
    png.height = static_cast<png_uint_32>(_height);
    png.format = PNG_FORMAT_RGBA;
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
    Bytes file(size);
    if (!png_image_write_to_memory(&png, file.data(), &size, 0, _pixels.data(), 0, nullptr))
        throw IoError(png.message);
    file.resize(size);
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
