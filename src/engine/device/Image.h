#pragma once

#include "engine/values/Bytes.h"
#include "engine/values/Math.h"

#include <vector>

namespace Engine {

enum class Sampling {
    Point,  // the nearest pixel
    Smooth, // a mix of the four nearest
};

// A picture: rows of pixels from the top down, each from left to right.
class Image {
public:
    // The largest width and height, in pixels.
    static constexpr int LongestSide = 8192;

    Image() = default;
    // Throws ArgumentOutOfRangeError for sides that are negative or too long.
    Image(int width, int height, Color32 color = Color32(0, 0, 0, 0));

    // Reads the bytes of a PNG or JPEG file. Throws FormatError for other formats, damaged files and images
    // that are too large.
    static Image Decode(ByteView file);

    // The bytes of a PNG file.
    Bytes EncodePng() const;

    int Width() const { return _width; }

    int Height() const { return _height; }

    Color32& At(int x, int y) { return _pixels[IndexOf(x, y)]; }

    const Color32& At(int x, int y) const { return _pixels[IndexOf(x, y)]; }

    const std::vector<Color32>& Pixels() const { return _pixels; }

    // The bytes of all pixels: red, green, blue and alpha of each.
    ByteView Data() const;

    // A copy of another size.
    Image Scaled(int width, int height, Sampling sampling = Sampling::Smooth) const;

    friend bool operator==(const Image&, const Image&) = default;

private:
    std::size_t IndexOf(int x, int y) const {
        return static_cast<std::size_t>(y) * static_cast<std::size_t>(_width) + static_cast<std::size_t>(x);
    }

    int _width = 0;
    int _height = 0;
    std::vector<Color32> _pixels;
};

}
