/*
 * Builds the ads library in two steps around the start of the mediation SDK. Init resolves the ad
 * slots and creates the consent registry, Setup hands the slots to the mediator, and the
 * mediator's callback creates the controller. Until that controller exists, load and show requests
 * stop at IsReadyTo.
 */
#include "ads/system/QLAdService.h"

namespace QLCore::Ads {

using Engine::Make;
using Engine::Ref;

// Must run before Setup, which reads _slots, and before consent is sent, which needs the registry.
void QLAdService::Init() {
    _slots = _adSystemDelegate->InitializationStrategy()->Resolve();
    _legalConsentRegistry = Make<QLAdLegalConsentRegistry>(_adSystemDelegate);
    QLAdLogger::SetCurrentLevel(_adSystemDelegate->GetEnvironmentLogLevel());
}

void QLAdService::Setup() {
    _adSystemDelegate->MediatorAdapter()->Setup(*_adSystemDelegate, {_slots.Rewarded, _slots.Interstitial},
        {this, &QLAdService::OnInitializationFinished});
}

// Creates the wrappers for both formats with the same analytics provider, then the controller that
// owns them.
void QLAdService::OnInitializationFinished() {
    // Mediation SDKs may report their start more than once.
    if (_lifecycleController)
        return;
    const Ref<Delegates::IQLAdLifecycleDelegate> lifecycleDelegate = _adSystemDelegate->AdLifecycleDelegate();
    const Ref<AdTypes::IAdsAnalyticsProvider> analytics = _adSystemDelegate->AnalyticsProvider();
    const auto rewardedAds = Make<Controllers::QLRewardedAdWrapper>(_slots.Rewarded,
        _adSystemDelegate->RewardedAdLifecycleListener(), analytics,
        _adSystemDelegate->RewardedAdProviderGroup(), lifecycleDelegate, _rewardedAdAvailabilityModeOn);
    const auto interstitialAds = Make<Controllers::QLInterstitialAdWrapper>(_slots.Interstitial,
        _adSystemDelegate->InterstitialAdLifecycleListener(), analytics,
        _adSystemDelegate->InterstitialAdProvider());
    _lifecycleController =
        Make<Controllers::QLAdLifecycleController>(lifecycleDelegate, rewardedAds, interstitialAds);
    // Comes last, so the host can already load and show ads inside this call.
    _adSystemDelegate->InitializationFinished(true);
}

// The existence of the controller is the only sign of readiness. The request word goes into the
// log text: "load" gives "Trying to load ad ... before initialization."
bool QLAdService::IsReadyTo(const char* request, const AdLocationConfig& adLocationConfig) const {
    if (_lifecycleController)
        return true;
    QLAdLogger::LogAd(QLAdLogType::Exception,
        Engine::Format("Trying to {0} ad {1} before initialization.", request, adLocationConfig.Location()),
        "AdService");
    return false;
}

void QLAdService::TryLoadAd(const Ref<AdLocationConfig>& adLocationConfig) {
    if (IsReadyTo("load", *adLocationConfig))
        _lifecycleController->LoadAd(adLocationConfig);
}

void QLAdService::SetUserAllowedPersonalizedAds(bool allowPersonalizedAds, const std::string& countryCode,
    bool allowDataUsageByGdpr, int userAge, bool usesFacebook) {
    // SendConsent takes the GDPR flag before the country code, the reverse of this method's order.
    _legalConsentRegistry->SendConsent(
        allowPersonalizedAds, allowDataUsageByGdpr, countryCode, userAge, usesFacebook);
}

void QLAdService::OpenMediationTestMenu() {
    _adSystemDelegate->MediatorAdapter()->OpenTestMenu();
}

}
