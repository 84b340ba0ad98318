#pragma once

#include "engine/device/Image.h"
#include "engine/scene/Object.h"

namespace Engine {

enum class TextureFilter { Point, Smooth };

// An image that can be drawn. Texture coordinates begin at its lower left.
class Texture : public Object {
public:
    explicit Texture(Image image)
        : _image(std::move(image))
        , _width(_image.Width())
        , _height(_image.Height()) {}

    int Width() const { return _width; }

    int Height() const { return _height; }

    Vector2 Size() const { return {_width, _height}; }

    // Empty for a render texture, whose pixels are read with ReadPixels.
    const Image& Pixels() const { return _image; }

    TextureFilter Filter() const { return _filter; }

    void SetFilter(TextureFilter filter);

    // Grows with every change, so that an unchanged texture is not uploaded again.
    unsigned Version() const { return _version; }

protected:
    Texture(int width, int height)
        : _width(width)
        , _height(height) {}

private:
    Image _image;
    int _width;
    int _height;
    TextureFilter _filter = TextureFilter::Smooth;
    unsigned _version = 1;
};

// A texture that cameras draw into.
class RenderTexture final : public Texture {
public:
    // Throws ArgumentOutOfRangeError for a side that is not positive or longer than an image's.
    RenderTexture(int width, int height);

    // Reads what has been drawn so far.
    Image ReadPixels() const;

    // Whether the last frame showed the texture anywhere. If not, drawing into it can wait.
    bool WasSeen() const;

    void MarkSeen() const;

private:
    mutable long _lastSeen = -2;
};

}
