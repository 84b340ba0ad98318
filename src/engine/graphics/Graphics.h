#pragma once

#include "engine/graphics/DrawList.h"

namespace Engine {

// The drawing device: Part<Graphics>(). Nothing is drawn until a window or an off-screen target is opened.
class Graphics {
public:
    // In megabytes; what the device says, until it is set.
    int MemorySize() const { return _memorySize; }

    void SetMemorySize(int megabytes) { _memorySize = megabytes; }

    // The longest side that a texture may have, in pixels.
    int MaximumTextureSize() const { return _maximumTextureSize; }

    void SetMaximumTextureSize(int pixels) { _maximumTextureSize = pixels; }

private:
    int _memorySize = 4096;
    int _maximumTextureSize = 16384;
};

}
