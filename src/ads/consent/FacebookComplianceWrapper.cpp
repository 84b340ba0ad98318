/*
 * Turns consent, age and country into settings for Facebook's ads SDK. The consent and age flags
 * travel through the ads plug-in, while the data processing options are set by a direct call to
 * the SDK's settings class.
 */
#include "ads/consent/FacebookComplianceWrapper.h"

#include "ads/consent/AdsConfigPlugin.h"
#include "engine/core/Runtime.h"

namespace QLCore::Ads::Utils {

using Engine::Part;
using Engine::PluginBridge;

namespace {

// The limit itself counts as old enough: age 12 sets the mixed audience flag, age 13 clears it.
constexpr int AgeForPersonalData = 13;

struct Platform {
    const Engine::Ref<Plugins::IAdsConfig> AdsConfig = Plugins::AdsConfigFactory::CreateAdsConfig();
};

}

// The country is tested before consent, so a US player gets the limited option with codes 1 and
// 1000 even after consenting. Elsewhere, consent picks the overload without arguments, which sends
// an empty list; no consent sends the limited option with codes 0 and 0.
void FacebookComplianceWrapper::ConfigureFBConsent(
    bool hasUserConsent, int userAge, const std::string& countryCode) {
    SetFBConsent(hasUserConsent);
    SetMixedAudience(userAge < AgeForPersonalData);
    if (countryCode == "US")
        SetDataProcessingOptions(FBCountryCode::US, FBStateCode::California);
    else if (hasUserConsent)
        SetDataProcessingOptions();
    else
        SetDataProcessingOptions(FBCountryCode::World, FBStateCode::World);
}

void FacebookComplianceWrapper::SetFBConsent(bool hasConsent) {
    Part<Platform>().AdsConfig->SetHasUserConsent(hasConsent);
}

void FacebookComplianceWrapper::SetMixedAudience(bool isUnderAge) {
    Part<Platform>().AdsConfig->SetMixedAudience(isUnderAge);
}

// An absent list becomes "LDU", but a list that is present and empty is sent as it is.
void FacebookComplianceWrapper::SetDataProcessingOptions(
    FBCountryCode country, FBStateCode state, std::optional<std::vector<std::string>> dataProcessingOptions) {
    Part<PluginBridge>()
        .Open(SettingsClass)
        ->Call("setDataProcessingOptions", {dataProcessingOptions.value_or(std::vector<std::string>{"LDU"}),
                                               static_cast<int>(country), static_cast<int>(state)});
}

void FacebookComplianceWrapper::SetDataProcessingOptions(
    const std::vector<std::string>& dataProcessingOptions) {
    Part<PluginBridge>().Open(SettingsClass)->Call("setDataProcessingOptions", {dataProcessingOptions});
}

}
