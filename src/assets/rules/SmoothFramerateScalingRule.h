#pragma once

#include "assets/rules/ILoadLimitRule.h"

namespace Quenlow::AddressableExtras::Rules {

// Scales the number of concurrent loads with the frame rate, between two limits.
class SmoothFramerateScalingRule final : public ILoadLimitRule {
public:
    SmoothFramerateScalingRule(int minFramerate, int maxFramerate, int minOperations, int maxOperations)
        : MinFramerate(minFramerate)
        , MaxFramerate(maxFramerate)
        , MinOperations(minOperations)
        , MaxOperations(maxOperations) {}

    const int MinFramerate;
    const int MaxFramerate;
    const int MinOperations;
    const int MaxOperations;

    int MaxConcurrentOperations() const override;
};

}
