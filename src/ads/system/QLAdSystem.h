#pragma once

#include "ads/delegates/RewardedAdListeners.h"
#include "ads/system/QLAdService.h"

namespace QLCore::Ads {

// The ads library as its host sees it. The host calls Init, then SetUserConsent, then Setup. Ads can be
// loaded and shown once the host's InitializationFinished has been called.
class QLAdSystem {
public:
    QLAdSystem() = delete;

    // A second call replaces the library's state and its host.
    static void Init(
        Engine::Ref<Delegates::IQLAdSystemDelegate> adSystemDelegate, bool rewardedAdAvailabilityModeOn);
    static void Setup();

    static void LoadAd(const Engine::Ref<AdLocationConfig>& adLocationConfig);
    // The listener may be none.
    static void ShowInterstitialAd(const Engine::Ref<AdLocationConfig>& adLocationConfig,
        const Engine::Ref<Delegates::IQLInterstitialAdLifecycleListener>& listener);
    static void ShowAd(const Engine::Ref<AdLocationConfig>& adLocationConfig,
        const Engine::Ref<Listener::AShowRewardedAdListener>& listener);

    static void SetUserConsent(bool allowedPersonalizedAds, const std::string& countryCode, int userAge,
        bool allowDataUsageByGdpr, bool usesFacebook);

    static void OpenMediationTestMenu();
};

}
