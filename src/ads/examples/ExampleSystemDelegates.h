/*
 * Defines the hosts that answer the ad system's questions in the test scenes: which listeners,
 * providers, adapter and settings to use, and whether an ad may load or show. The base class gives
 * the answers that both hosts share, and each host adds its own providers, mediator adapter and
 * log level. The public fields have to be filled from outside, because the getters hand them over
 * as they are.
 */
#pragma once

#include "ads/examples/ExampleListeners.h"
#include "ads/mediation/AdsMediationMediatorAdapter.h"
#include "ads/system/QLAdSystem.h"

namespace QLCore::Ads::Examples {

// Base of the hosts in both test scenes. It allows all ads, and shows their events on the screen.
class AExampleSystemDelegate : public Engine::Component,
                               public Delegates::IQLAdSystemDelegate,
                               public Delegates::IQLAdLifecycleDelegate {
public:
    Engine::Handle<ExampleRewardedAdUIResponseActor> _rewardedAdUIResponseActor;
    Engine::Handle<ExampleInterstitialAdUIResponseActor> _interstitialAdUIResponseActor;
    Engine::Ref<Strategies::BasicAdInitializationStrategy> _initializationStrategy;

    // The host is its own lifecycle delegate, since it implements CanLoadAd and CanShowAd itself.
    // The returned Ref counts as an owner of the host for as long as the caller keeps it.
    Engine::Ref<IQLAdLifecycleDelegate> AdLifecycleDelegate() override {
        return Engine::Ref<IQLAdLifecycleDelegate>(this);
    }

    // The field is a Handle, which does not own the actor. Hold turns it into the Ref that the
    // caller needs.
    Engine::Ref<IQLInterstitialAdLifecycleListener> InterstitialAdLifecycleListener() override {
        return _interstitialAdUIResponseActor.Hold();
    }

    Engine::Ref<IQLRewardedAdLifecycleListener> RewardedAdLifecycleListener() override {
        return _rewardedAdUIResponseActor.Hold();
    }

    Engine::Ref<AdTypes::IAdsAnalyticsProvider> AnalyticsProvider() override { return _analyticsProvider; }

    Engine::Ref<Strategies::IAdInitializationStrategy> InitializationStrategy() override {
        return _initializationStrategy;
    }

    // The location is ignored, so a test of per-location limits needs an override here and in
    // CanShowAd.
    bool CanLoadAd(const AdLocationConfig&) override { return true; }

    bool CanShowAd(const AdLocationConfig&, const std::string&) override { return true; }

private:
    // Made once with the host, so all callers of AnalyticsProvider share one object.
    const Engine::Ref<ExampleAdsAnalyticsProvider> _analyticsProvider =
        Engine::Make<ExampleAdsAnalyticsProvider>();
};

// A host without an ad network: every load fails.
class ExampleIqlAdSystemDelegate final : public AExampleSystemDelegate {
public:
    std::string _remoteConfigJson;

    // Empty until OnCreated has run, so it must not be asked for earlier. After that, each call
    // returns the same adapter.
    Engine::Ref<Delegates::IQLMediatorAdapter> MediatorAdapter() override { return _mediatorAdapter; }

    Engine::Ref<AdTypes::RewardedAds::Providers::RewardedAdProviderGroup> RewardedAdProviderGroup() override;
    Engine::Ref<AdTypes::Base::IInterstitialAdProvider> InterstitialAdProvider() override;

    void InitializationFinished(bool success) override;

    std::string GetAdsRemoteConfigs() override { return _remoteConfigJson; }

    QLAdLogLevel GetEnvironmentLogLevel() override { return QLAdLogLevel::Verbose; }

    Delegates::ForcedProvider ForceProvider() override { return {false, "no_op"}; }

    void OnCreated() override { _mediatorAdapter = Engine::Make<Controllers::MockMediatorAdapter>(); }

private:
    Engine::Routine CountRetry();

    bool _isReady = true;
    int _retryCount = 0;
    Engine::Ref<Delegates::IQLMediatorAdapter> _mediatorAdapter;
};

}

namespace AdsMediationIntegration {

// A host that uses the mediation SDK.
class ExampleMediationAdSystemDelegate final : public QLCore::Ads::Examples::AExampleSystemDelegate {
public:
    // Read each time MediatorAdapter is called, so it must be set before the first call; a later
    // change affects only adapters made afterwards.
    Engine::Ref<AdsMediationSdkInitConfig> _initConfig;

    // Unlike the host without a network, this one makes a new adapter on each call.
    Engine::Ref<QLCore::Ads::Delegates::IQLMediatorAdapter> MediatorAdapter() override {
        return Engine::Make<AdsMediationMediatorAdapter>(_initConfig, "");
    }

    Engine::Ref<QLCore::Ads::AdTypes::RewardedAds::Providers::RewardedAdProviderGroup>
    RewardedAdProviderGroup() override;
    Engine::Ref<QLCore::Ads::AdTypes::Base::IInterstitialAdProvider> InterstitialAdProvider() override;

    // The result is ignored, so this host behaves the same whether initialization succeeded or
    // failed.
    void InitializationFinished(bool) override {}

    std::string GetAdsRemoteConfigs() override { return ""; }

    QLCore::Ads::QLAdLogLevel GetEnvironmentLogLevel() override { return QLCore::Ads::QLAdLogLevel::None; }

    QLCore::Ads::Delegates::ForcedProvider ForceProvider() override { return {}; }
};

}
