#pragma once

#include "engine/graphics/DrawList.h"
#include "engine/scene/DataAsset.h"

namespace Engine {

// A moving picture that is drawn frame by frame. See VideoPlayer.
class VideoClip final : public DataAsset {
public:
    // In pixels.
    Vector2Int Size{960, 540};
    // Frames a second.
    float FrameRate = 30;
    int FrameCount = 0;
    // Adds what is to be seen in a frame, from 0 up, to an empty list. Its units are the clip's pixels from
    // the lower left.
    std::function<void(DrawList& list, int frame)> DrawFrame;

    // In seconds.
    float Length() const { return static_cast<float>(FrameCount) / FrameRate; }
};

}
