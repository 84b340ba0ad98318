#pragma once

#include <cstddef>

namespace Engine {

// Settings for all tweens.
struct TweenOptions {
    // The number of playing tweens for which memory is reserved.
    std::size_t Capacity = 0;
    // Whether a tween that fails is stopped. Otherwise it goes on, and may fail again in each frame.
    bool StopsFailing = true;
};

void SetTweenOptions(const TweenOptions& options);

}
