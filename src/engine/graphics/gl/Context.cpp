/*
 * Makes an OpenGL context that is current without a window or surface, by means of EGL. The
 * constructor gets the display, then the context, then makes it current; at the first failure,
 * Check cleans up and throws.
 */
#include "engine/graphics/gl/Context.h"

#include "engine/core/Error.h"

#include <array>
#define EGL_NO_X11
#include <EGL/egl.h>
#include <EGL/eglext.h>

namespace Engine::Gl {

namespace {

class OffscreenContext final : public Context {
public:
    OffscreenContext() {
        _display = eglGetPlatformDisplay(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
        Check(_display != EGL_NO_DISPLAY && eglInitialize(_display, nullptr, nullptr));
        constexpr std::array<EGLint, 7> Attributes{EGL_CONTEXT_MAJOR_VERSION, 3, EGL_CONTEXT_MINOR_VERSION, 3,
            EGL_CONTEXT_OPENGL_PROFILE_MASK, EGL_CONTEXT_OPENGL_CORE_PROFILE_BIT, EGL_NONE};
        // If the API can't be bound, _context stays empty and the next Check fails.
        if (eglBindAPI(EGL_OPENGL_API))
            _context = eglCreateContext(_display, EGL_NO_CONFIG_KHR, EGL_NO_CONTEXT, Attributes.data());
        Check(
            _context != EGL_NO_CONTEXT && eglMakeCurrent(_display, EGL_NO_SURFACE, EGL_NO_SURFACE, _context));
    }

    ~OffscreenContext() override { Close(); }

    void Present(const Vector2Int&) override {}

private:
    void Check(bool isFine) {
        if (isFine)
            return;
        // The destructor does not run when the constructor throws, so the cleaning up happens
        // here.
        Close();
        throw InvalidOperationError("OpenGL 3.3 is not available without a display.");
    }

    // The display stays open: the whole process shares it, and opening it is slow.
    void Close() {
        if (_display == EGL_NO_DISPLAY)
            return;
        // EGL puts off destroying a context that is still current, so it is released first.
        eglMakeCurrent(_display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
        if (_context != EGL_NO_CONTEXT)
            eglDestroyContext(_display, _context);
    }

    EGLDisplay _display = EGL_NO_DISPLAY;
    EGLContext _context = EGL_NO_CONTEXT;
};

}

std::unique_ptr<Context> OpenOffscreen() {
    return std::make_unique<OffscreenContext>();
}

}
