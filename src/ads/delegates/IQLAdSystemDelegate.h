/*
 * Gathers in one interface what the host supplies to the ads library: decisions, listeners,
 * analytics, ad providers, the mediation adapter and the choice of slots. The library pulls these
 * parts through the getters, and the host hears back through InitializationFinished.
 */
#pragma once

#include "ads/configuration/AdInitializationStrategy.h"
#include "ads/delegates/IAdsAnalyticsProvider.h"
#include "ads/delegates/IQLAdLifecycleDelegate.h"
#include "ads/delegates/IQLAdLifecycleListener.h"
#include "ads/delegates/IQLMediatorAdapter.h"
#include "ads/providers/RewardedAdProviderGroup.h"
#include "ads/QLAdLogger.h"

namespace QLCore::Ads::Delegates {

// The host of the ads library. It provides everything that the library needs.
class IQLAdSystemDelegate {
public:
    virtual ~IQLAdSystemDelegate() = default;

    virtual Engine::Ref<IQLAdLifecycleDelegate> AdLifecycleDelegate() = 0;
    virtual Engine::Ref<IQLInterstitialAdLifecycleListener> InterstitialAdLifecycleListener() = 0;
    virtual Engine::Ref<IQLRewardedAdLifecycleListener> RewardedAdLifecycleListener() = 0;
    virtual Engine::Ref<AdTypes::IAdsAnalyticsProvider> AnalyticsProvider() = 0;
    // QLAdLegalConsentRegistry asks for the adapter each time it sends consent and uses the result
    // without a check, so this must not return an empty reference.
    virtual Engine::Ref<IQLMediatorAdapter> MediatorAdapter() = 0;
    virtual Engine::Ref<AdTypes::RewardedAds::Providers::RewardedAdProviderGroup>
    RewardedAdProviderGroup() = 0;
    virtual Engine::Ref<AdTypes::Base::IInterstitialAdProvider> InterstitialAdProvider() = 0;
    // The strategy's Resolve yields the interstitial and rewarded slots; there is no slot for
    // banners.
    virtual Engine::Ref<Strategies::IAdInitializationStrategy> InitializationStrategy() = 0;

    // Called once ads can be loaded and shown.
    virtual void InitializationFinished(bool success) = 0;

    virtual std::string GetAdsRemoteConfigs() = 0;
    virtual QLAdLogLevel GetEnvironmentLogLevel() = 0;
};

}
