#pragma once

#include "ads/consent/QLAdLegalConsentRegistry.h"
#include "ads/system/QLAdLifecycleController.h"

namespace QLCore::Ads {

// The ads library for one host.
class QLAdService final : public Engine::Counted {
public:
    // With rewarded ads in availability mode, providers load them by themselves.
    QLAdService(
        Engine::Ref<Delegates::IQLAdSystemDelegate> adSystemDelegate, bool rewardedAdAvailabilityModeOn)
        : _adSystemDelegate(std::move(adSystemDelegate))
        , _rewardedAdAvailabilityModeOn(rewardedAdAvailabilityModeOn) {}

    void Init();

    // Starts the mediation SDK. Ads can be loaded and shown once the host's InitializationFinished is called.
    void Setup();

    // Loads an ad. Requests before the end of the initialization are logged and dropped; the same holds for
    // ShowAd.
    void TryLoadAd(const Engine::Ref<AdLocationConfig>& adLocationConfig);

    template <class TListener>
    void ShowAd(
        const Engine::Ref<AdLocationConfig>& adLocationConfig, const Engine::Ref<TListener>& listener) {
        if (IsReadyTo("show", *adLocationConfig))
            _lifecycleController->ShowAd(adLocationConfig, listener);
    }

    void SetUserAllowedPersonalizedAds(bool allowPersonalizedAds, const std::string& countryCode,
        bool allowDataUsageByGdpr, int userAge, bool usesFacebook);

    void OpenMediationTestMenu();

private:
    bool IsReadyTo(const char* request, const AdLocationConfig& adLocationConfig) const;
    void OnInitializationFinished();

    const Engine::Ref<Delegates::IQLAdSystemDelegate> _adSystemDelegate;
    const bool _rewardedAdAvailabilityModeOn;
    Strategies::AdSlots _slots;
    Engine::Ref<QLAdLegalConsentRegistry> _legalConsentRegistry;
    // None until the SDK has been initialized.
    Engine::Ref<Controllers::QLAdLifecycleController> _lifecycleController;
};

}
