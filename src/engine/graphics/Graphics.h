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

// Draws each frame: all cameras in their order, then the screens over them. Part<Graphics>(). As long as
// there is neither a window nor an off-screen picture, objects are told that they would be drawn, and nothing
// else.
class Graphics {
public:
    Graphics();
    ~Graphics();
    Graphics(const Graphics&) = delete;
    Graphics& operator=(const Graphics&) = delete;

    // --- The device ---

    // In megabytes. Half of the machine's memory until it is set.
    int MemorySize() const;

    void SetMemorySize(int megabytes) { _memorySize = megabytes; }

    // The longest side that a texture may have, in pixels.
    int MaximumTextureSize() const { return _maximumTextureSize; }

    void SetMaximumTextureSize(int pixels) { _maximumTextureSize = pixels; }

    // Draws into memory from now on, with DeviceInfo's screen size. Cameras that are asked for a picture do
    // this by themselves.
    void OpenOffscreen();
    void Open(std::unique_ptr<Gl::Context> context);
    void Close();

    // --- Drawing ---

    // Whether anybody looks at the screen. If not, frames are not drawn; pictures that are asked for still
    // are.
    void SetWatched(bool isWatched) { _isWatched = isWatched; }

    // Whether edges on the screen are smoothed, as they are at first.
    bool HasSmoothEdges() const { return _hasSmoothEdges; }

    void SetSmoothEdges(bool hasSmoothEdges) { _hasSmoothEdges = hasSmoothEdges; }

    // Paints a list over the screen in this frame; lists with a higher order lie on top, of equal ones the
    // later one. Its units begin at the lower left.
    void Show(Ref<const DrawList> list, float pixelsPerUnit = 1, int order = 0);

    // Draws what the camera sees at this moment.
    void Draw(Camera& camera);

    // Paints a list into a texture at this moment, in place of what was there. Its units are pixels from the
    // lower left.
    void Paint(const DrawList& list, const RenderTexture& texture);

    // The last frame as it was drawn.
    Image ReadScreen();
    Image ReadPixels(const RenderTexture& texture);

    // What the last frame took.
    struct Effort {
        int DrawCalls = 0;
        // Those of shadows, too.
        std::size_t Triangles = 0;
        std::size_t UploadedBytes = 0;
    };

    const Effort& LastFrame() const { return _lastFrame; }

private:
    struct Shown {
        Ref<const DrawList> List;
        float PixelsPerUnit;
        int Order;
    };

    Gl::Painter& Painter();
    void DrawFrame();
    void DrawNext(Camera& camera);

    std::unique_ptr<Gl::Painter> _painter;
    std::vector<Shown> _shown;
    Effort _lastFrame;
    bool _isWatched = true;
    bool _hasSmoothEdges = true;
    int _memorySize = 0;
    int _maximumTextureSize = 16384;
    const PhaseWork _drawing{Phase::Drawing, [this] { DrawFrame(); }};
};

}
