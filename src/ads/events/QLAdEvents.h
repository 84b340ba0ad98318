#pragma once

#include "ads/delegates/IQLAdLifecycleListener.h"
#include "ads/threading/MainThreadEventHandler.h"

namespace QLCore::Ads::AdTypes::Base {

using Delegates::IQLBasicAdLifecycleListener;

// The events of all ads of one format. Listeners are called later, on the main thread.
class QLBaseAdEvents : public Engine::Counted {
public:
    using AdEvent = Utils::MainThreadEventHandler<RawAdData>;

    AdEvent AdLoadingAvailable;
    AdEvent AdRequest;
    AdEvent AdLoading;
    AdEvent AdLoaded;
    AdEvent AdFailedToLoad;
    AdEvent AdShow;
    AdEvent AdFailedToShow;
    AdEvent AdWillAppear;
    AdEvent AdClicked;
    AdEvent AdImpression;
    AdEvent AdClosed;

    // Keeps the listener alive until it is unsubscribed. An empty reference is ignored.
    void Subscribe(const Engine::Ref<IQLBasicAdLifecycleListener>& listener);
    void Unsubscribe(const Engine::Ref<IQLBasicAdLifecycleListener>& listener);
};

}

namespace QLCore::Ads::AdTypes::InterstitialAds {

class QLInterstitialAdEvents final : public Base::QLBaseAdEvents {};

}

namespace QLCore::Ads::AdTypes::RewardedAds {

using Delegates::IQLRewardedAdLifecycleListener;

class QLRewardedAdEvents final : public Base::QLBaseAdEvents {
public:
    AdEvent UserEarnedReward;
    AdEvent AdUseFallback;

    void Subscribe(const Engine::Ref<IQLRewardedAdLifecycleListener>& listener);
    void Unsubscribe(const Engine::Ref<IQLRewardedAdLifecycleListener>& listener);
};

}
