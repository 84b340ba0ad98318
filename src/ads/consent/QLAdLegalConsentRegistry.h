#pragma once

#include "ads/delegates/IQLAdSystemDelegate.h"

namespace QLCore::Ads {

// Passes on what the player has allowed.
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
