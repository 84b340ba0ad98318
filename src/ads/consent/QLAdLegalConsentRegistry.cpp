/*
 * Sends one set of consent answers to Facebook's settings, if that network is used, and then to
 * the mediation adapter.
 */
#include "ads/consent/QLAdLegalConsentRegistry.h"

#include "ads/consent/FacebookComplianceWrapper.h"

namespace QLCore::Ads {

void QLAdLegalConsentRegistry::SendConsent(bool allowPersonalizedAds, bool allowDataUsageByGdpr,
    const std::string& countryCode, int userAge, bool usesFacebook) const {
    if (usesFacebook)
        Utils::FacebookComplianceWrapper::ConfigureFBConsent(allowPersonalizedAds, userAge, countryCode);
    // Age and GDPR consent come in a different order than in SendConsent; int and bool convert
    // silently, so a swap would still compile.
    _adSystemDelegate->MediatorAdapter()->SetPersonalizedAdsPermission(
        allowPersonalizedAds, userAge, allowDataUsageByGdpr, countryCode);
}

}
