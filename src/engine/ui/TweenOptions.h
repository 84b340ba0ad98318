#pragma once

#include <cstddef>

namespace Engine {

// How the engine deals with all tweens.
struct TweenOptions {
    // How many may play at once before more memory is taken.
    std::size_t Capacity = 0;
    // Whether one that fails is stopped. Otherwise it goes on, and may fail again in each frame.
    bool StopsFailing = true;
};

void SetTweenOptions(const TweenOptions& options);

}
