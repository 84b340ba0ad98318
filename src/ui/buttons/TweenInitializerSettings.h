#pragma once

#include "engine/scene/DataAsset.h"

namespace Quenlow::Zimbary::Tools {

enum class TweenLogBehaviour { Default, Verbose, ErrorsOnly };

struct TweenCapacity {
    int MaxTweeners = 200;
    int MaxSequences = 50;
};

// How tweens are set up when the game starts.
class TweenInitializerSettings : public Engine::DataAsset {
public:
    bool _recycleAllByDefault = false;
    bool _useSafeMode = true;
    TweenLogBehaviour _logBehaviour = TweenLogBehaviour::ErrorsOnly;
    TweenCapacity _capacity;

    bool RecycleAllByDefault() const { return _recycleAllByDefault; }

    bool UseSafeMode() const { return _useSafeMode; }

    TweenLogBehaviour LogBehaviour() const { return _logBehaviour; }

    const TweenCapacity& Capacity() const { return _capacity; }
};

}
