#pragma once

#include "ads/delegates/IQLAdLifecycleListener.h"

namespace QLCore::Ads::Listener {

// The listener that goes with a request to show a rewarded ad.
class AShowRewardedAdListener : public Engine::Counted, public Delegates::IQLRewardedAdLifecycleListener {
public:
    void OnAdLoadingAvailable(RawAdData&) final {}

    void OnAdRequest(RawAdData&) final {}

    void OnAdClicked(RawAdData&) final {}

    void OnAdUseFallback(RawAdData&) final {}

    void OnUserEarnedRewardFromAd(RawAdData& rawAdData) override = 0;
};

// Calls back when the player has earned the reward, and ignores all other events.
class BasicRewardedAdListener : public AShowRewardedAdListener {
public:
    explicit BasicRewardedAdListener(Engine::Callback<void()> onRewardReceived)
        : _onRewardReceived(std::move(onRewardReceived)) {}

    void OnUserEarnedRewardFromAd(RawAdData&) override {
        if (_onRewardReceived)
            _onRewardReceived();
    }

private:
    const Engine::Callback<void()> _onRewardReceived;
};

}
