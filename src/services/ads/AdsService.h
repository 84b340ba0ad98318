#pragma once

#include "ads/delegates/IQLAdSystemDelegate.h"
#include "services/ads/AdAnalyticsProvider.h"
#include "services/ads/AdsConfig.h"
#include "session/connection/ConnectionController.h"
#include "ui/popups/WaitingPopupModule.h"

namespace Quenlow::Zimbary::Gameplay::Ads {

using ::QLCore::Ads::AdLocationConfig;
using ::QLCore::Ads::RawAdData;
using ::QLCore::Ads::AdTypes::IAdsAnalyticsProvider;
using ::QLCore::Ads::AdTypes::Base::IInterstitialAdProvider;
using ::QLCore::Ads::AdTypes::RewardedAds::Providers::RewardedAdProviderGroup;
using ::QLCore::Ads::Delegates::IQLAdLifecycleDelegate;
using ::QLCore::Ads::Delegates::IQLAdSystemDelegate;
using ::QLCore::Ads::Delegates::IQLInterstitialAdLifecycleListener;
using ::QLCore::Ads::Delegates::IQLMediatorAdapter;
using ::QLCore::Ads::Delegates::IQLRewardedAdLifecycleListener;

// The game's ads: an interstitial when the player enters a world, limited in frequency, and a rewarded ad.
// The game's sound is paused during an ad. A service.
class AdsService final : public Engine::Counted,
                         public IQLAdSystemDelegate,
                         public IQLAdLifecycleDelegate,
                         public IQLInterstitialAdLifecycleListener,
                         public IQLRewardedAdLifecycleListener {
public:
    AdsService(Engine::Ref<AdsConfig> adsConfig,
        Engine::Handle<Connection::ConnectionController> connectionController,
        Engine::Handle<ScreenFlow::ScreenManager> screenManager,
        Engine::Ref<Main::ScreenRegistry> screenRegistry);

    // Starts the ads library.
    void Init();

    // --- Showing ads ---

    // Loads the interstitial ahead of time.
    void LoadInterstitialAd();

    // Shows the interstitial if it is loaded within the timeout, in seconds, and the last one is long enough
    // ago. Completes when the ad has been started or the timeout is over; it doesn't wait for the end of the
    // ad.
    Engine::Task<> ShowInterstitialAd(int timeout, Engine::CancellationToken cancelled = {});

    // Calls back only if the player earns the reward.
    void ShowRewardedAd(Engine::Callback<void()> onRewardComplete) {
        RunRewardedAd(std::move(onRewardComplete)).Forget();
    }

    // --- Settings for the ads library ---

    Engine::Ref<IQLAdLifecycleDelegate> AdLifecycleDelegate() override;
    Engine::Ref<IQLInterstitialAdLifecycleListener> InterstitialAdLifecycleListener() override;
    Engine::Ref<IQLRewardedAdLifecycleListener> RewardedAdLifecycleListener() override;

    Engine::Ref<IAdsAnalyticsProvider> AnalyticsProvider() override { return _analyticsProvider; }

    Engine::Ref<IQLMediatorAdapter> MediatorAdapter() override { return _mediatorAdapter; }

    Engine::Ref<::QLCore::Ads::AdTypes::RewardedAds::Providers::RewardedAdProviderGroup>
    RewardedAdProviderGroup() override {
        return _rewardedAdProviderGroup;
    }

    Engine::Ref<IInterstitialAdProvider> InterstitialAdProvider() override { return _interstitialAdProvider; }

    Engine::Ref<::QLCore::Ads::Strategies::IAdInitializationStrategy> InitializationStrategy() override {
        return _adsConfig->InitializationStrategy();
    }

    void InitializationFinished(bool success) override;

    std::string GetAdsRemoteConfigs() override { return ""; }

    ::QLCore::Ads::QLAdLogLevel GetEnvironmentLogLevel() override {
        return ::QLCore::Ads::QLAdLogLevel::Exception;
    }

    // False for an interstitial if the last one was too recent.
    bool CanLoadAd(const AdLocationConfig& adLocationConfig) override;

    bool CanShowAd(const AdLocationConfig& adLocationConfig, const std::string&) override {
        return CanLoadAd(adLocationConfig);
    }

    ::QLCore::Ads::Delegates::ForcedProvider ForceProvider() override { return {}; }

    // --- Events from the ads library ---

    void OnAdLoadingAvailable(RawAdData& rawAdData) override;
    void OnAdRequest(RawAdData& rawAdData) override;
    void OnAdLoading(RawAdData& rawAdData) override;
    void OnAdLoaded(RawAdData& rawAdData) override;
    void OnAdLoadingError(RawAdData& rawAdData) override;
    void OnAdWillAppear(RawAdData& rawAdData) override;
    void OnAdShow(RawAdData& rawAdData) override;
    void OnAdShowingError(RawAdData& rawAdData) override;
    void OnAdClicked(RawAdData& rawAdData) override;
    void OnAdImpression(RawAdData& rawAdData) override;
    void OnAdClosed(RawAdData& rawAdData) override;
    void OnUserEarnedRewardFromAd(RawAdData& rawAdData) override;
    void OnAdUseFallback(RawAdData& rawAdData) override;

private:
    Engine::Task<> RunRewardedAd(Engine::Callback<void()> onRewardComplete);
    void SetInterstitialLoaded(const RawAdData& rawAdData, bool isLoaded);
    void PauseSound();
    void ResumeSound();
    void DelayNextInterstitial();
    static void OnSessionChanged(const Engine::Ref<Connection::UserSession>& session);

    const Engine::Ref<AdsConfig> _adsConfig;
    const Engine::Handle<Connection::ConnectionController> _connectionController;
    const Engine::Ref<Main::WaitingPopupModule> _waitingPopupModule;
    Engine::Ref<IAdsAnalyticsProvider> _analyticsProvider;
    Engine::Ref<IQLMediatorAdapter> _mediatorAdapter;
    Engine::Ref<::QLCore::Ads::AdTypes::RewardedAds::Providers::RewardedAdProviderGroup>
        _rewardedAdProviderGroup;
    Engine::Ref<IInterstitialAdProvider> _interstitialAdProvider;
    Engine::UtcTime _nextInterstitialTime = Engine::UtcTime::min();
    // Whether the sound was paused before the ad; none while no ad is shown.
    std::optional<bool> _wasSoundPaused;
    bool _isInterstitialLoaded = false;
};

}
