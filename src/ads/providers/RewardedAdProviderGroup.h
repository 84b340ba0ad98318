#pragma once

#include "ads/providers/IAdProvider.h"
#include "engine/values/OrderedMap.h"

namespace QLCore::Ads::AdTypes::RewardedAds::Providers {

using Base::IRewardedAdProvider;

// The providers of rewarded ads, and the fallback provider that is used if they fail.
class RewardedAdProviderGroup final : public Engine::Counted {
public:
    RewardedAdProviderGroup(
        Engine::Ref<IRewardedAdProvider> defaultProvider, Engine::Ref<IRewardedAdProvider> fallbackProvider) {
        Initialize({std::move(defaultProvider)}, std::move(fallbackProvider));
    }

    Engine::Ref<IRewardedAdProvider> Default;
    Engine::Ref<IRewardedAdProvider> Fallback;
    bool IsFallBackAllowed = false;
    // If the fallback is allowed, it is used after this number of failures.
    int RequiredRetriesToFallback = std::numeric_limits<int>::max();
    Engine::OrderedMap<std::string, Engine::Ref<IRewardedAdProvider>> DefaultProviders;

    // The first provider becomes the default. Throws ArgumentError if two have the same name.
    void Initialize(const std::vector<Engine::Ref<IRewardedAdProvider>>& providers,
        Engine::Ref<IRewardedAdProvider> fallbackProvider);

    // The provider of this name, or none.
    Engine::Ref<IRewardedAdProvider> GetProvider(const std::string& name) const;
};

}
