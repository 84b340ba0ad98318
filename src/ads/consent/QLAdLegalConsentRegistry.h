#pragma once

#include "ads/delegates/IQLAdSystemDelegate.h"

namespace QLCore::Ads {

// Passes the player's consent, age and country on to the ad networks.
class QLAdLegalConsentRegistry final : public Engine::Counted {
public:
    explicit QLAdLegalConsentRegistry(Engine::Ref<Delegates::IQLAdSystemDelegate> adSystemDelegate)
        : _adSystemDelegate(std::move(adSystemDelegate)) {}

    void SendConsent(bool allowPersonalizedAds, bool allowDataUsageByGdpr, const std::string& countryCode,
        int userAge, bool usesFacebook) const;

private:
    const Engine::Ref<Delegates::IQLAdSystemDelegate> _adSystemDelegate;
};

}
