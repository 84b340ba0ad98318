#pragma once

#include "ads/analytics/AdAnalyticsListeners.h"
#include "ads/machine/QLAdImpressionTracker.h"
#include "ads/rewarded/RewardedAdStateContext.h"

namespace QLCore::Ads::AdTypes::RewardedAds {

using Delegates::IQLAdLifecycleDelegate;

// Watches the load that a show request is waiting for.
class RewardedAdLoadToShowListener final : public Engine::Counted, public IQLRewardedAdLifecycleListener {
public:
    RewardedAdLoadToShowListener(
        Engine::Callback<void()> onAdLoaded, Engine::Callback<void()> loadFlowFinished)
        : _onAdLoaded(std::move(onAdLoaded))
        , _loadFlowFinished(std::move(loadFlowFinished)) {}

    void OnAdLoaded(RawAdData&) override { _onAdLoaded(); }

    void OnAdLoadingError(RawAdData&) override { _loadFlowFinished(); }

    void OnAdWillAppear(RawAdData&) override { _loadFlowFinished(); }

private:
    const Engine::Callback<void()> _onAdLoaded;
    const Engine::Callback<void()> _loadFlowFinished;
};

// Handles requests for rewarded ads: passes them to the state machine as signals, and rejects those that do
// not fit its current state.
class QLRewardedAdWrapper final : public Engine::Counted {
public:
    QLRewardedAdWrapper(Engine::Ref<AdConfig> config, Engine::Ref<IQLRewardedAdLifecycleListener> listener,
        Engine::Ref<IAdsAnalyticsProvider> adsAnalyticsProvider,
        Engine::Ref<RewardedAdProviderGroup> rewardedAdProviderGroup,
        Engine::Ref<IQLAdLifecycleDelegate> qlAdLifecycleDelegate, bool rewardedAdAvailabilityModeOn);

    void LoadAd(const Engine::Ref<AdLocationConfig>& adLocationConfig);

    // Shows an ad, and loads one first if none is ready. If one is already playing, only an error is logged.
    // An ad that was closed early stops waiting for its reward.
    void ShowAd(const Engine::Ref<AdLocationConfig>& adLocationConfig,
        const Engine::Ref<IQLRewardedAdLifecycleListener>& listener);

    // Called when the host has refused a show. Puts the state machine back to Idle, even while an ad is
    // playing, and notifies the listener of the failure.
    void ForceFailShowAd(const Engine::Ref<AdLocationConfig>& locationConfig,
        const Engine::Ref<IQLRewardedAdLifecycleListener>& listener);

    // The name of the provider whose ad would be shown.
    std::string CurrentAdProvider() const;

private:
    void OnSignalReceived(RewardedAdSignal signal);
    void TriggerLoadWithExpectedProvider();
    void ShowOnceLoaded();
    void SetShowListener(const Engine::Ref<IQLRewardedAdLifecycleListener>& listener);

    const Engine::Ref<IQLAdLifecycleDelegate> _adLifecycleDelegate;
    const Engine::Ref<QLRewardedAdEvents> _events = Engine::Make<QLRewardedAdEvents>();
    Engine::Ref<RewardedAdStateContext> _context;
    Engine::Ref<RewardedAdStateMachine> _stateMachine;
    Engine::Ref<QLAdImpressionTracker> _impressionTracker;
    Engine::Ref<RewardedAdLoadToShowListener> _loadToShowListener;
    Engine::Ref<IQLRewardedAdLifecycleListener> _showListener;
};

}
