#pragma once

#include "ads/configuration/AdLocationConfig.h"

namespace QLCore::Ads::Delegates {

// Whether the host wants a certain provider, and which.
struct ForcedProvider {
    bool IsForced = false;
    std::string Name;
};

// What the host decides about single ads.
class IQLAdLifecycleDelegate {
public:
    virtual ~IQLAdLifecycleDelegate() = default;

    // Asked before every load; if false, the request is dropped.
    virtual bool CanLoadAd(const AdLocationConfig& adLocationConfig) = 0;

    // Asked before every show, with the provider that would show a rewarded ad; no name for an interstitial.
    virtual bool CanShowAd(const AdLocationConfig& adLocationConfig, const std::string& adProviderName) = 0;

    virtual ForcedProvider ForceProvider() = 0;
};

}
