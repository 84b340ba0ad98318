/*
 * Starts the mediation SDK and turns the player's age, country and choice into the consent flags
 * and metadata that it passes on. The constructor sets the user id, and Setup then starts the SDK
 * for both ad formats. SetPersonalizedAdsPermission first works out whether the player can
 * consent, then derives most flags from that result or from fixed age limits.
 */
#include "ads/mediation/AdsMediationMediatorAdapter.h"

#include "ads/threading/RunOnMainThread.h"

namespace AdsMediationIntegration {

using Engine::Callback;
using Engine::Ref;

namespace {

constexpr int AgeOfConsent = 16;

// The ages of consent by country code. AgeOfConsent applies elsewhere.
const std::map<std::string, int, std::less<>>& AgesOfConsentByCountry() {
    static const std::map<std::string, int, std::less<>> ages = {{"AT", 14}, {"BE", 13}, {"BG", 14},
        {"HR", 16}, {"CY", 14}, {"CZ", 15}, {"DK", 13}, {"EE", 13}, {"FI", 13}, {"FR", 15}, {"DE", 16},
        {"GR", 15}, {"HU", 16}, {"IE", 16}, {"IT", 14}, {"LV", 13}, {"LT", 14}, {"LU", 16}, {"MT", 13},
        {"NL", 16}, {"PL", 16}, {"PT", 13}, {"RO", 16}, {"SK", 16}, {"SI", 15}, {"ES", 14}, {"SE", 13},
        {"GB", 13}, {"BR", 13}, {"US", 13}};
    return ages;
}

}

AdsMediationMediatorAdapter::AdsMediationMediatorAdapter(
    Ref<AdsMediationSdkInitConfig> initConfig, const std::string& userId)
    : _initConfig(std::move(initConfig)) {
    AdsMediationSdk::Instance().SetUserId(userId);
}

void AdsMediationMediatorAdapter::Setup(QLCore::Ads::Delegates::IQLAdSystemDelegate&,
    const std::vector<Ref<AdConfig>>&, Callback<void()> onInitializationFinish) {
    AdsMediationSdk& sdk = AdsMediationSdk::Instance();
    // Subscribing comes before Initialize, so that a completion raised inside that call is not
    // missed. The callback may be empty, and otherwise runs on the main thread.
    sdk.InitializationCompleted().Subscribe([onInitializationFinish = std::move(onInitializationFinish)] {
        if (onInitializationFinish)
            QLCore::Ads::Utils::RunOnMainThread(onInitializationFinish);
    });
    sdk.Initialize(_initConfig->SdkKey(), {SdkAdFormat::RewardedVideo, SdkAdFormat::Interstitial});
}

// The lookup is case-sensitive, and an unknown or empty code falls back to AgeOfConsent. A user of
// 14 can consent in "AT", where the limit is 14, but not in "FR", where it is 15.
bool AdsMediationMediatorAdapter::UserCanConsentToAccessToData(const std::string& countryCode, int userAge) {
    const auto found = AgesOfConsentByCountry().find(countryCode);
    return userAge >= (found == AgesOfConsentByCountry().end() ? AgeOfConsent : found->second);
}

void AdsMediationMediatorAdapter::SetPersonalizedAdsPermission(
    bool allowPersonalizedAds, int userAge, bool, const std::string& countryCode) {
    AdsMediationSdk& sdk = AdsMediationSdk::Instance();
    const bool canConsent = UserCanConsentToAccessToData(countryCode, userAge);
    // Needs both the player's permission and a sufficient age. With permission at 14 in "FR",
    // canConsent is false, so consent is refused and "do_not_sell" becomes true.
    const bool isPersonalized = allowPersonalizedAds && canConsent;
    const auto set = [&sdk](const char* key, bool value) { sdk.SetMetaData(key, value ? "true" : "false"); };
    sdk.SetConsent(isPersonalized);
    set("do_not_sell", !isPersonalized);
    set("is_child_directed", !canConsent);
    // Unlike the flags below, this one is true from the age of 13.
    set("is_deviceid_optout", userAge >= 13);
    set("AppLovin_AgeRestrictedUser", userAge < 16);
    set("AdMob_TFCD", userAge < 13);
    set("AdMob_TFUA", !canConsent);
    sdk.SetMetaData("AdMob_MaxContentRating", GetAdmobContentRatingValue(userAge, RuntimePlatform::Android));
    // These keys use the fixed limit of 13 and not the country's age of consent.
    for (const char* key : {"Meta_Mixed_Audience", "Mintegral_COPPA", "Partner_COPPA", "Vungle_coppa"})
        set(key, userAge < 13);
}

// Returns the label of the first rating whose minimum age the user has reached. On IPhonePlayer,
// an age of 10 fails 17 and 12 but reaches 9, which gives PG.
std::string AdsMediationMediatorAdapter::GetAdmobContentRatingValue(
    int userAge, RuntimePlatform currentPlatform) {
    for (const auto& [rating, minimumAge] :
        AdMobContentRatingHelper::GetCurrentPlatformAgeMap(currentPlatform)) {
        if (minimumAge <= userAge)
            return AdMobContentRatingHelper::GetContentRatingLabel(rating);
    }
    // Reached when the user is younger than the lowest limit, such as 2 on Android, where G starts
    // at 3.
    return AdMobContentRatingHelper::GetContentRatingLabel(AdMobContentRating::G);
}

void AdsMediationMediatorAdapter::OpenTestMenu() {
    AdsMediationSdk& sdk = AdsMediationSdk::Instance();
    sdk.ValidateIntegration();
    sdk.LaunchTestSuite();
}

}
