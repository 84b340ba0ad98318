#pragma once

#include "engine/core/Runtime.h"
#include "engine/graphics/DrawList.h"

#include <memory>

namespace Engine {

class Camera;

namespace Gl {
class Context;
class Painter;
}

// Draws each frame: all cameras in their order, then the draw lists of the screen over them.
// Part<Graphics>(). Without a window or an off-screen target nothing is drawn, but visible objects still get
// OnWillRender.
class Graphics {
public:
    Graphics();
    ~Graphics();
    Graphics(const Graphics&) = delete;
    Graphics& operator=(const Graphics&) = delete;

    // --- The device ---

    // The graphics memory in megabytes; half of the machine's memory until it is set.
    int MemorySize() const;

    void SetMemorySize(int megabytes) { _memorySize = megabytes; }

    // The longest side that a texture may have, in pixels.
    int MaximumTextureSize() const { return _maximumTextureSize; }

    void SetMaximumTextureSize(int pixels) { _maximumTextureSize = pixels; }

    // Draws into memory from then on, with the screen size of DeviceInfo. The functions that draw or read at
    // once call this if nothing is open.
    void OpenOffscreen();
    // Closes what is open, then draws into the context that the function makes.
    void Open(const std::function<std::unique_ptr<Gl::Context>()>& makeContext);
    void Close();

    // --- Drawing ---

    // Whether the screen is visible. If not, frames are not drawn, but the functions that draw at once still
    // work.
    void SetWatched(bool isWatched) { _isWatched = isWatched; }

    // Whether the screen is antialiased, which is the default.
    bool HasSmoothEdges() const { return _hasSmoothEdges; }

    void SetSmoothEdges(bool hasSmoothEdges) { _hasSmoothEdges = hasSmoothEdges; }

    // Paints a list over the screen in this frame. Lists with a higher order lie on top; of equal ones, the
    // later one does. The list's units begin at the lower left.
    void Show(Ref<const DrawList> list, float pixelsPerUnit = 1, int order = 0);

    // Draws what the camera sees, at once.
    void Draw(Camera& camera);

    // Clears a texture and paints a list into it, at once. The list's units are pixels from the lower left.
    void Paint(const DrawList& list, const RenderTexture& texture);

    // The last frame as it was drawn.
    Image ReadScreen();
    Image ReadPixels(const RenderTexture& texture);

    // The work that the last frame took.
    struct Statistics {
        int DrawCalls = 0;
        // Includes the triangles of shadows.
        std::size_t Triangles = 0;
        std::size_t UploadedBytes = 0;
    };

    const Statistics& LastFrame() const { return _lastFrame; }

private:
    struct Shown {
        Ref<const DrawList> List;
        float PixelsPerUnit;
        int Order;
    };

    Gl::Painter& Painter();
    void DrawFrame();
    void DrawCamera(Camera& camera);

    std::unique_ptr<Gl::Painter> _painter;
    std::vector<Shown> _shown;
    Statistics _lastFrame;
    bool _isWatched = true;
    bool _hasSmoothEdges = true;
    int _memorySize = 0;
    int _maximumTextureSize = 16384;
    const PhaseWork _drawing{Phase::Drawing, [this] { DrawFrame(); }};
};

}
