#pragma once

#include "engine/values/Random.h"

namespace QLCore::AudioSystem::SubSystems::CustomAttributes {

// An authored range of random values.
struct RangedFloat {
    float minValue = 0;
    float maxValue = 0;

    // A random value from the range, which includes both ends.
    float RandomValue() const { return Engine::Random::Shared().Range(minValue, maxValue); }
};

}
