/*
 * Feeds ad events to the host's analytics, with a base that does the reporting and a subclass for
 * each of the rewarded and interstitial formats. The base fixes the format at construction and
 * asks the subclass for the provider's name whenever Log runs. The ids of past clicks, impressions
 * and closes live in the listener, so the same instance has to receive the repeats for them to be
 * recognised.
 */
#pragma once

#include "ads/delegates/IAdsAnalyticsProvider.h"
#include "ads/delegates/IQLAdLifecycleListener.h"
#include "ads/rewarded/RewardedAdStateContext.h"

namespace QLCore::Ads::Analytics {

using AdTypes::IAdsAnalyticsProvider;

// Reports the ads of one format to the host's analytics. Clicks, impressions and closes are reported once for
// each ad opportunity.
class AdAnalyticsListener : public Engine::Counted, public virtual Delegates::IQLBasicAdLifecycleListener {
public:
    void OnAdRequest(RawAdData& data) override;
    void OnAdLoaded(RawAdData& data) override;
    void OnAdLoadingError(RawAdData& data) override;
    void OnAdShowingError(RawAdData& data) override;
    void OnAdClicked(RawAdData& data) override;
    void OnAdImpression(RawAdData& data) override;
    void OnAdClosed(RawAdData& data) override;

protected:
    AdAnalyticsListener(
        Engine::Ref<IAdsAnalyticsProvider> analyticsProvider, AdConfig::AdPlacementType placementType)
        : _analyticsProvider(std::move(analyticsProvider))
        , _placementType(placementType) {}

    using Report = void (IAdsAnalyticsProvider::*)(const RawAdData&);

    // Adds the provider's name and the ad format to the data, and reports it.
    void Log(RawAdData& data, Report report);

    // Called anew for each report that goes through Log, so the name may change between events.
    virtual std::string ProviderName() const = 0;

private:
    // Updates the id passed by reference before it reports, so each caller must pass the field of
    // its own kind of event.
    void LogOnce(std::string& lastOpportunityId, RawAdData& data, Report report);

    const Engine::Ref<IAdsAnalyticsProvider> _analyticsProvider;
    const AdConfig::AdPlacementType _placementType;
    // Separate ids let the impression, the click and the close of one opportunity all be reported;
    // with a shared id the first would suppress the others.
    std::string _lastImpressionId;
    std::string _lastClickId;
    std::string _lastCloseId;
};

// Both bases inherit the basic listener virtually, so there is one copy of it, and the overrides
// in AdAnalyticsListener also answer calls made through the rewarded interface.
class RewardedAdAnalyticsListener final : public AdAnalyticsListener,
                                          public Delegates::IQLRewardedAdLifecycleListener {
public:
    // The context is held weakly: it holds its events, which hold this listener.
    RewardedAdAnalyticsListener(Engine::Ref<IAdsAnalyticsProvider> analyticsProvider,
        Engine::Handle<AdTypes::RewardedAds::RewardedAdStateContext> context)
        : AdAnalyticsListener(std::move(analyticsProvider), AdConfig::AdPlacementType::Rewarded)
        , _context(std::move(context)) {}

    void OnAdUseFallback(RawAdData& data) override { Log(data, &IAdsAnalyticsProvider::LogAdFallback); }

protected:
    // Reads the name from the context's current provider. Once the context is gone the name is
    // empty, and the report is still sent.
    std::string ProviderName() const override {
        return _context ? _context->AdProvider->Name() : std::string();
    }

private:
    const Engine::Handle<AdTypes::RewardedAds::RewardedAdStateContext> _context;
};

}

namespace QLCore::Ads::AdTypes {

// Gets the provider's name as text at construction, so it needs no context when it reports.
class InterstitialAdAnalyticsListener final : public Analytics::AdAnalyticsListener,
                                              public Delegates::IQLInterstitialAdLifecycleListener {
public:
    InterstitialAdAnalyticsListener(
        Engine::Ref<IAdsAnalyticsProvider> analyticsProvider, std::string providerName)
        : AdAnalyticsListener(std::move(analyticsProvider), AdConfig::AdPlacementType::Interstitial)
        , _providerName(std::move(providerName)) {}

protected:
    std::string ProviderName() const override { return _providerName; }

private:
    const std::string _providerName;
};

}
