#pragma once

#include "engine/device/Image.h"
#include "engine/graphics/gl/Gl.h"

#include <optional>

namespace Engine::Gl {

// Something to draw into, with smooth edges: what has been drawn becomes a texture.
class Target {
public:
    explicit Target(const Vector2Int& size);

    const Vector2Int& Size() const { return _size; }

    // Drawing goes here from now on, into the given part of it, in pixels.
    void Bind(const Rect& part) const;

    // Makes everything black and as far away as it can be.
    void Clear() const;

    // Brings what has been drawn into the texture, and binds that for reading.
    void Resolve() const;

    const Texture& Picture() const { return _picture; }

    // Copies how far away everything in the bound part is into a texture, and binds that.
    void BindDepth();

    Image ReadPixels() const;

private:
    Vector2Int _size;
    Framebuffer _drawn;
    Renderbuffer _color;
    Renderbuffer _depth;
    Framebuffer _resolved;
    Texture _picture;

    struct DepthCopy {
        Framebuffer Buffer;
        Texture Picture;
    };

    // Made when it is first asked for.
    std::optional<DepthCopy> _depthCopy;
};

}
