#pragma once

#include "ads/delegates/IQLAdLifecycleListener.h"
#include "ads/threading/MainThreadEventHandler.h"

namespace QLCore::Ads::AdTypes::Base {

using Delegates::IQLBasicAdLifecycleListener;

// What is told of the ads of one format. Listeners hear it on the main thread, a little later.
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

    // A listener is held until it is taken out; none is ignored.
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
