/*
 * Gives the host static functions over a single QLAdService, which is kept in the engine runtime.
 * Init creates that service, and the other functions forward to it.
 */
#include "ads/system/QLAdSystem.h"

#include "engine/core/Runtime.h"

namespace QLCore::Ads {

using Engine::Ref;

namespace {

struct Running {
    Ref<QLAdService> Service;
};

// Dereferences the stored service, so Init must have run before any function that uses this.
QLAdService& Service() {
    return *Engine::Part<Running>().Service;
}

}

void QLAdSystem::Init(
    Ref<Delegates::IQLAdSystemDelegate> adSystemDelegate, bool rewardedAdAvailabilityModeOn) {
    // Stored before its Init runs, because Service() finds it here.
    Engine::Part<Running>().Service =
        Engine::Make<QLAdService>(std::move(adSystemDelegate), rewardedAdAvailabilityModeOn);
    Service().Init();
}

void QLAdSystem::Setup() {
    Service().Setup();
}

void QLAdSystem::LoadAd(const Ref<AdLocationConfig>& adLocationConfig) {
    Service().TryLoadAd(adLocationConfig);
}

void QLAdSystem::ShowInterstitialAd(const Ref<AdLocationConfig>& adLocationConfig,
    const Ref<Delegates::IQLInterstitialAdLifecycleListener>& listener) {
    Service().ShowAd(adLocationConfig, listener);
}

void QLAdSystem::ShowAd(
    const Ref<AdLocationConfig>& adLocationConfig, const Ref<Listener::AShowRewardedAdListener>& listener) {
    // The explicit listener type makes the service's template call the controller's overload for
    // rewarded ads.
    Service().ShowAd(adLocationConfig, Ref<Delegates::IQLRewardedAdLifecycleListener>(listener));
}

void QLAdSystem::SetUserConsent(bool allowedPersonalizedAds, const std::string& countryCode, int userAge,
    bool allowDataUsageByGdpr, bool usesFacebook) {
    // The service expects the GDPR flag before the age, unlike this function. Bool and int convert
    // into each other silently, so swapped arguments would still compile.
    Service().SetUserAllowedPersonalizedAds(
        allowedPersonalizedAds, countryCode, allowDataUsageByGdpr, userAge, usesFacebook);
}

void QLAdSystem::OpenMediationTestMenu() {
    Service().OpenMediationTestMenu();
}

}
