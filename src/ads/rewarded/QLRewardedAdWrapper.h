#pragma once

#include "ads/analytics/AdAnalyticsListeners.h"
#include "ads/machine/QLAdImpressionTracker.h"
#include "ads/rewarded/RewardedAdStateContext.h"

namespace QLCore::Ads::AdTypes::RewardedAds {

using Delegates::IQLAdLifecycleDelegate;

// Hears how a load goes for a show that waits for it.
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

// The rewarded ads: turns requests into signals for their state machine, and answers those that it cannot
// take now.
class QLRewardedAdWrapper final : public Engine::Counted {
public:
    QLRewardedAdWrapper(Engine::Ref<AdConfig> config, Engine::Ref<IQLRewardedAdLifecycleListener> listener,
        Engine::Ref<IAdsAnalyticsProvider> adsAnalyticsProvider,
        Engine::Ref<RewardedAdProviderGroup> rewardedAdProviderGroup,
        Engine::Ref<IQLAdLifecycleDelegate> qlAdLifecycleDelegate, bool rewardedAdAvailabilityModeOn);

    void LoadAd(const Engine::Ref<AdLocationConfig>& adLocationConfig);

    // Loads an ad first, if there is none. While another ad is playing, nothing happens.
    void ShowAd(const Engine::Ref<AdLocationConfig>& adLocationConfig,
        const Engine::Ref<IQLRewardedAdLifecycleListener>& listener);

    // Answers a show that the host has refused.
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
