#pragma once

#include "ads/configuration/AdConfig.h"

namespace QLCore::Ads::Strategies {

// The slots that the library fills.
struct AdSlots {
    Engine::Ref<AdConfig> Interstitial;
    Engine::Ref<AdConfig> Rewarded;
};

// Chooses the slots when the library starts.
class IAdInitializationStrategy {
public:
    virtual ~IAdInitializationStrategy() = default;
    virtual AdSlots Resolve() = 0;
};

// Always chooses the same two authored slots.
class BasicAdInitializationStrategy final : public Engine::DataAsset, public IAdInitializationStrategy {
public:
    Engine::Ref<AdConfig> _rewardedAdConfig;
    Engine::Ref<AdConfig> _interstitialAdConfig;

    AdSlots Resolve() override { return {_interstitialAdConfig, _rewardedAdConfig}; }
};

}
