#pragma once

#include "engine/values/Math.h"

#include <memory>

namespace Engine::Gl {

// Where OpenGL draws to. It is current from its making to its end.
class Context {
public:
    virtual ~Context() = default;

    // Brings a finished frame, which is in the bound read framebuffer, to the player's eyes.
    virtual void Present(const Vector2Int& size) = 0;
};

// A context without a window, which needs no display. Throws InvalidOperationError where there is no OpenGL.
std::unique_ptr<Context> OpenOffscreen();

}
