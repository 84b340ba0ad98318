#pragma once

#include "engine/scene/DataAsset.h"

namespace Quenlow::Zimbary::Tools {

struct TweenCapacity {
    int MaxTweeners = 200;
    int MaxSequences = 50;
};

// How tweens are set up when the game starts.
class TweenInitializerSettings : public Engine::DataAsset {
public:
    bool _useSafeMode = true;
    TweenCapacity _capacity;

    // Whether a tween that fails is stopped. Otherwise it goes on, and may fail again in each frame.
    bool UseSafeMode() const { return _useSafeMode; }

    // How many tweens may play at once before more memory is allocated.
    const TweenCapacity& Capacity() const { return _capacity; }
};

}
