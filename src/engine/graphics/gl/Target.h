#pragma once

#include "engine/device/Image.h"
#include "engine/graphics/gl/Gl.h"

#include <optional>

namespace Engine::Gl {

// Something to draw into: what has been drawn becomes a texture.
class Target {
public:
    // Smooth edges cost a good part of a software renderer's time.
    Target(const Vector2Int& size, bool hasSmoothEdges);

    bool HasSmoothEdges() const { return _hasSmoothEdges; }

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
    bool _hasSmoothEdges;
    Framebuffer _drawn;
    // Only for smooth edges. Else the texture is drawn into.
    Renderbuffer _color;
    Renderbuffer _depth;
    Framebuffer _resolved;
    Texture _picture;

    Framebuffer _depthTarget;
    Texture _depthPicture;
    bool _hasDepthPicture = false;
};

}
