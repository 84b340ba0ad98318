#pragma once

#include "ads/delegates/IAdsAnalyticsProvider.h"
#include "ads/interstitial/InterstitialAdStateContext.h"
#include "ads/machine/QLAdImpressionTracker.h"

namespace QLCore::Ads::AdTypes::InterstitialAds {

using Delegates::IQLInterstitialAdLifecycleListener;

// Handles requests for interstitials: passes them to the state machine as signals, and rejects those that do
// not fit its current state.
class QLInterstitialAdWrapper final : public Engine::Counted {
public:
    QLInterstitialAdWrapper(Engine::Ref<AdConfig> config,
        const Engine::Ref<IQLInterstitialAdLifecycleListener>& listener,
        Engine::Ref<IAdsAnalyticsProvider> adsAnalyticsProvider,
        Engine::Ref<IInterstitialAdProvider> interstitialAdProvider);

    void LoadAd(const Engine::Ref<AdLocationConfig>& adLocationConfig);

    // Shows the loaded ad; never loads one. If no ad is loaded or one is already playing, nothing is shown.
    // The listener may be none.
    void ShowAd(const Engine::Ref<AdLocationConfig>& adLocationConfig,
        const Engine::Ref<IQLInterstitialAdLifecycleListener>& listener);

private:
    void SetShowListener(const Engine::Ref<IQLInterstitialAdLifecycleListener>& listener);

    const Engine::Ref<QLInterstitialAdEvents> _events = Engine::Make<QLInterstitialAdEvents>();
    Engine::Ref<InterstitialAdStateContext> _context;
    Engine::Ref<InterstitialAdStateMachine> _stateMachine;
    Engine::Ref<QLAdImpressionTracker> _impressionTracker;
    Engine::Ref<IQLInterstitialAdLifecycleListener> _showListener;
};

}
