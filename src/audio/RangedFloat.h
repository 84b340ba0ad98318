#pragma once

#include "engine/values/Random.h"

namespace QLCore::AudioSystem::SubSystems::CustomAttributes {

// An authored range that a value is drawn from.
struct RangedFloat {
    float minValue = 0;
    float maxValue = 0;

    // Both ends included.
    float RandomValue() const { return Engine::Random::Shared().Range(minValue, maxValue); }
};

}
