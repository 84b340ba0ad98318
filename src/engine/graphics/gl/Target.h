#pragma once

#include "engine/device/Image.h"
#include "engine/graphics/gl/Gl.h"

#include <optional>

namespace Engine::Gl {

// An area of pixels to draw into, whose content can be used as a texture.
class Target {
public:
    // Antialiasing takes a good part of a software renderer's time.
    Target(const Vector2Int& size, bool hasSmoothEdges);

    bool HasSmoothEdges() const { return _hasSmoothEdges; }

    const Vector2Int& Size() const { return _size; }

    // Directs drawing to this target, into the given part of it, in pixels.
    void Bind(const Rect& part) const;

    // Fills the target with black and the greatest depth.
    void Clear() const;

    // Copies what has been drawn into the texture, and binds that for reading.
    void Resolve() const;

    const Texture& Picture() const { return _picture; }

    // Copies the depths of the bound part into a texture, and binds that.
    void BindDepth();

    Image ReadPixels() const;

private:
    Vector2Int _size;
    bool _hasSmoothEdges;
    Framebuffer _drawn;
    // Only used with antialiasing. Otherwise drawing goes directly into the texture.
    Renderbuffer _color;
    Renderbuffer _depth;
    Framebuffer _resolved;
    Texture _picture;

    Framebuffer _depthTarget;
    Texture _depthPicture;
    bool _hasDepthPicture = false;
};

}
