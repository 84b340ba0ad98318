/*
 * Creates the ad providers of the two example hosts. One host gets providers that do nothing, so
 * its scene runs without an ad network, and the other gets those of the mediation SDK. Apart from
 * that choice both build their providers in the same way.
 */
#include "ads/examples/ExampleSystemDelegates.h"

#include "ads/mediation/AdsMediationAdProviders.h"
#include "ads/providers/NoOpAdProvider.h"

namespace QLCore::Ads::Examples {

using Engine::Make;
using Engine::Ref;
using Group = AdTypes::RewardedAds::Providers::RewardedAdProviderGroup;

namespace {

constexpr int MaxRetries = 2;

}

// Each call makes a new group with a new provider, so a caller that needs the same one again must
// keep the result.
Ref<Group> ExampleIqlAdSystemDelegate::RewardedAdProviderGroup() {
    return Make<Group>(Make<AdTypes::RewardedAds::Providers::NoOpRewardedAdProvider>(), nullptr);
}

Ref<AdTypes::Base::IInterstitialAdProvider> ExampleIqlAdSystemDelegate::InterstitialAdProvider() {
    return Make<AdTypes::InterstitialAds::Providers::NoOpInterstitialAdProvider>();
}

void ExampleIqlAdSystemDelegate::InitializationFinished(bool success) {
    _isReady = success;
    if (!_isReady && _retryCount <= MaxRetries)
        StartRoutine(CountRetry());
}

Engine::Routine ExampleIqlAdSystemDelegate::CountRetry() {
    co_await Engine::Delay(5);
    co_await Engine::NextFrame();
    ++_retryCount;
}

}

namespace AdsMediationIntegration {

using Engine::Make;
using Engine::Ref;
using Group = QLCore::Ads::AdTypes::RewardedAds::Providers::RewardedAdProviderGroup;

// As in the other host, the group is new on each call, and its second argument is null.
Ref<Group> ExampleMediationAdSystemDelegate::RewardedAdProviderGroup() {
    return Make<Group>(Make<AdsMediationRewardedAdProvider>(), nullptr);
}

Ref<IInterstitialAdProvider> ExampleMediationAdSystemDelegate::InterstitialAdProvider() {
    return Make<AdsMediationInterstitialAdProvider>();
}

}
