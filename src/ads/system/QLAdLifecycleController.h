#pragma once

#include "ads/interstitial/QLInterstitialAdWrapper.h"
#include "ads/rewarded/QLRewardedAdWrapper.h"

namespace QLCore::Ads::Controllers {

using AdTypes::InterstitialAds::QLInterstitialAdWrapper;
using AdTypes::RewardedAds::QLRewardedAdWrapper;
using Delegates::IQLAdLifecycleDelegate;
using Delegates::IQLInterstitialAdLifecycleListener;
using Delegates::IQLRewardedAdLifecycleListener;

// Passes requests on to the ads of their format, if the host allows them.
class QLAdLifecycleController final : public Engine::Counted {
public:
    QLAdLifecycleController(Engine::Ref<IQLAdLifecycleDelegate> lifecycleDelegate,
        Engine::Ref<QLRewardedAdWrapper> rewardedAds, Engine::Ref<QLInterstitialAdWrapper> interstitialAds)
        : _lifecycleDelegate(std::move(lifecycleDelegate))
        , _rewardedAds(std::move(rewardedAds))
        , _interstitialAds(std::move(interstitialAds)) {}

    void LoadAd(const Engine::Ref<AdLocationConfig>& adLocationConfig);

    // If the host refuses the show, the listener's OnAdShowingError is called inside this call.
    void ShowAd(const Engine::Ref<AdLocationConfig>& adLocationConfig,
        const Engine::Ref<IQLRewardedAdLifecycleListener>& listener);

    // If the host refuses the show, nothing happens.
    void ShowAd(const Engine::Ref<AdLocationConfig>& adLocationConfig,
        const Engine::Ref<IQLInterstitialAdLifecycleListener>& listener);

private:
    const Engine::Ref<IQLAdLifecycleDelegate> _lifecycleDelegate;
    const Engine::Ref<QLRewardedAdWrapper> _rewardedAds;
    const Engine::Ref<QLInterstitialAdWrapper> _interstitialAds;
};

}
