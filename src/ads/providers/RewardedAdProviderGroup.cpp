/*
 * Fills the group from a list of providers and finds a provider by name.
 */
#include "ads/providers/RewardedAdProviderGroup.h"

namespace QLCore::Ads::AdTypes::RewardedAds::Providers {

using Engine::Ref;

void RewardedAdProviderGroup::Initialize(
    const std::vector<Ref<IRewardedAdProvider>>& providers, Ref<IRewardedAdProvider> fallbackProvider) {
    // Clearing the map first lets Initialize be called again with the same names.
    DefaultProviders = {};
    for (const Ref<IRewardedAdProvider>& provider : providers)
        DefaultProviders.Add(provider->Name(), provider);
    // Without providers, the fallback also becomes the default. It is copied here, before the next
    // line moves it.
    Default = providers.empty() ? fallbackProvider : providers.front();
    Fallback = std::move(fallbackProvider);
    IsFallBackAllowed = false;
    RequiredRetriesToFallback = std::numeric_limits<int>::max();
}

// A default provider takes precedence over a fallback of the same name.
Ref<IRewardedAdProvider> RewardedAdProviderGroup::GetProvider(const std::string& name) const {
    if (const Ref<IRewardedAdProvider>* provider = DefaultProviders.Find(name))
        return *provider;
    return Fallback && Fallback->Name() == name ? Fallback : nullptr;
}

}
