/*
 * Asks the host's delegate about each load or show and passes permitted requests to the wrapper
 * for that ad format. Loads are routed by placement type, shows by the type of the listener.
 */
#include "ads/system/QLAdLifecycleController.h"

namespace QLCore::Ads::Controllers {

using Engine::Ref;

void QLAdLifecycleController::LoadAd(const Ref<AdLocationConfig>& adLocationConfig) {
    if (!_lifecycleDelegate->CanLoadAd(*adLocationConfig))
        return;
    switch (adLocationConfig->AdPlacementType()) {
    case AdConfig::AdPlacementType::Interstitial:
        _interstitialAds->LoadAd(adLocationConfig);
        return;
    case AdConfig::AdPlacementType::Rewarded:
        _rewardedAds->LoadAd(adLocationConfig);
        return;
    case AdConfig::AdPlacementType::Banner:
        return;
    case AdConfig::AdPlacementType::Unknown:
        break;
    }
    // Reached by Unknown and by values outside the enumeration, since the switch has no default
    // case.
    throw Engine::ArgumentOutOfRangeError("adLocationConfig");
}

void QLAdLifecycleController::ShowAd(
    const Ref<AdLocationConfig>& adLocationConfig, const Ref<IQLRewardedAdLifecycleListener>& listener) {
    // The delegate also gets the current provider's name. A refusal still goes to the wrapper, so
    // that the listener gets an answer.
    if (_lifecycleDelegate->CanShowAd(*adLocationConfig, _rewardedAds->CurrentAdProvider()))
        _rewardedAds->ShowAd(adLocationConfig, listener);
    else
        _rewardedAds->ForceFailShowAd(adLocationConfig, listener);
}

void QLAdLifecycleController::ShowAd(
    const Ref<AdLocationConfig>& adLocationConfig, const Ref<IQLInterstitialAdLifecycleListener>& listener) {
    if (_lifecycleDelegate->CanShowAd(*adLocationConfig, ""))
        _interstitialAds->ShowAd(adLocationConfig, listener);
}

}
