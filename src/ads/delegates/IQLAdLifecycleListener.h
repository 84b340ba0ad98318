#pragma once

#include "ads/data/RawAdData.h"

namespace QLCore::Ads::Delegates {

// Is notified of each step in the life of an ad, on the main thread. Listeners override only the callbacks
// that they need.
class IQLBasicAdLifecycleListener {
public:
    virtual ~IQLBasicAdLifecycleListener() = default;

    virtual void OnAdLoadingAvailable(RawAdData&) {}

    virtual void OnAdRequest(RawAdData&) {}

    virtual void OnAdLoading(RawAdData&) {}

    virtual void OnAdLoaded(RawAdData&) {}

    virtual void OnAdLoadingError(RawAdData&) {}

    virtual void OnAdWillAppear(RawAdData&) {}

    virtual void OnAdShow(RawAdData&) {}

    virtual void OnAdShowingError(RawAdData&) {}

    virtual void OnAdClicked(RawAdData&) {}

    virtual void OnAdImpression(RawAdData&) {}

    virtual void OnAdClosed(RawAdData&) {}
};

class IQLRewardedAdLifecycleListener : public virtual IQLBasicAdLifecycleListener {
public:
    virtual void OnUserEarnedRewardFromAd(RawAdData&) {}

    virtual void OnAdUseFallback(RawAdData&) {}
};

class IQLInterstitialAdLifecycleListener : public virtual IQLBasicAdLifecycleListener {};

}
