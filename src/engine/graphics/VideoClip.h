#pragma once

#include "engine/graphics/DrawList.h"
#include "engine/scene/DataAsset.h"

namespace Engine {

// An animation that is drawn frame by frame; see VideoPlayer.
class VideoClip final : public DataAsset {
public:
    // The width and height, in pixels.
    Vector2Int Size{960, 540};
    // Frames a second.
    float FrameRate = 30;
    int FrameCount = 0;
    // Adds the content of a frame, counted from 0, to an empty list. The list's units are the clip's pixels
    // from the lower left.
    std::function<void(DrawList& list, int frame)> DrawFrame;

    // The length in seconds.
    float Length() const { return static_cast<float>(FrameCount) / FrameRate; }
};

}
