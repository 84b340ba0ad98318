#pragma once

#include "ads/providers/IAdProvider.h"
#include "engine/values/OrderedMap.h"

namespace QLCore::Ads::AdTypes::RewardedAds::Providers {

using Base::IRewardedAdProvider;

// The sources of rewarded ads, and the one that helps out if they have none.
class RewardedAdProviderGroup final : public Engine::Counted {
public:
    RewardedAdProviderGroup(
        Engine::Ref<IRewardedAdProvider> defaultProvider, Engine::Ref<IRewardedAdProvider> fallbackProvider) {
        Initialize({std::move(defaultProvider)}, std::move(fallbackProvider));
    }

    Engine::Ref<IRewardedAdProvider> Default;
    Engine::Ref<IRewardedAdProvider> Fallback;
    // The fallback's turn comes after so many failures, if it is allowed at all.
    bool IsFallBackAllowed = false;
    int RequiredRetriesToFallback = std::numeric_limits<int>::max();
    Engine::OrderedMap<std::string, Engine::Ref<IRewardedAdProvider>> DefaultProviders;

    // The first provider becomes the default. Throws ArgumentError if two have the same name.
    void Initialize(const std::vector<Engine::Ref<IRewardedAdProvider>>& providers,
        Engine::Ref<IRewardedAdProvider> fallbackProvider);

    // The provider of this name, or none.
    Engine::Ref<IRewardedAdProvider> GetProvider(const std::string& name) const;
};

}
