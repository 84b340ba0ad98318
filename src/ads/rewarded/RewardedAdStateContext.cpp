/*
 * Holds what the rewarded-ad states share and decides which provider serves the next ad. The
 * group's default is the starting point; entering Idle selects the forced or default provider
 * again, and entering LoadingFallback may switch to the fallback. Event data built here names the
 * provider in use at that moment, so a switch has to come before the data is built.
 */
#include "ads/rewarded/RewardedAdStateContext.h"

namespace QLCore::Ads::AdTypes::RewardedAds {

using Engine::Callback;
using Engine::Ref;

// AdProvider reads providerGroup->Default before _providerGroup takes the pointer by move. Members
// are initialized in the order of their declaration, so AdProvider must stay declared above
// _providerGroup.
RewardedAdStateContext::RewardedAdStateContext(Ref<AdConfig> config, Ref<QLRewardedAdEvents> adEvents,
    Callback<void(RewardedAdSignal)> sendSignal, Ref<RewardedAdProviderGroup> providerGroup,
    Callback<ForcedProvider()> forceProvider, bool rewardedAdAvailabilityModeOn)
    : QLAdStateContext(std::move(config))
    , AdEvents(std::move(adEvents))
    , SendSignal(std::move(sendSignal))
    , AdProvider(providerGroup->Default)
    , RewardedAdAvailabilityModeOn(rewardedAdAvailabilityModeOn)
    , _providerGroup(std::move(providerGroup))
    , _forceProvider(std::move(forceProvider)) {}

Ref<RawAdData> RewardedAdStateContext::ConvertToRawAdData() const {
    const Ref<RawAdData> data = QLAdStateContext::ConvertToRawAdData();
    data->Context.Retries = RetriesCount();
    data->Context.ProviderName = AdProvider->Name();
    return data;
}

// With RequiredRetriesToFallback at 2, a retry count of 0 or 1 gives false, and 2 or more gives
// true if a fallback exists and is allowed.
bool RewardedAdStateContext::CanFallbackProvider() const {
    return _providerGroup->Fallback && _providerGroup->IsFallBackAllowed &&
           RetriesCount() >= _providerGroup->RequiredRetriesToFallback;
}

void RewardedAdStateContext::TrySwapToDefaultProvider() {
    const ForcedProvider forced = _forceProvider();
    const Ref<IRewardedAdProvider> provider =
        forced.IsForced ? _providerGroup->GetProvider(forced.Name) : nullptr;
    // A null result from the group's lookup also ends at the default provider.
    AdProvider = provider ? provider : _providerGroup->Default;
}

void RewardedAdStateContext::SwapToFallbackProvider() {
    if (CanFallbackProvider())
        AdProvider = _providerGroup->Fallback;
}

void RewardedAdStateContext::ApplyToAllProviders(const Callback<void(Base::IAdProvider&)>& callback) {
    if (!callback)
        return;
    for (const auto& [name, provider] : _providerGroup->DefaultProviders)
        callback(*provider);
    if (_providerGroup->Fallback)
        callback(*_providerGroup->Fallback);
}

}
