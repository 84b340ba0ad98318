#pragma once

#include "engine/values/Math.h"

#include <memory>

namespace Engine::Gl {

// An OpenGL context, which is current as long as this object exists.
class Context {
public:
    virtual ~Context() = default;

    // Shows the finished frame that is in the bound read framebuffer.
    virtual void Present(const Vector2Int& size) = 0;
};

// A context without a window, which needs no display. Throws InvalidOperationError where there is no OpenGL.
std::unique_ptr<Context> OpenOffscreen();

}
