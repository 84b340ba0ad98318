#pragma once

#include "ads/configuration/AdLocationConfig.h"

namespace QLCore::Ads::Delegates {

// Whether the host forces the use of a certain provider, and that provider's name.
struct ForcedProvider {
    bool IsForced = false;
    std::string Name;
};

// The host's decisions about single ads.
class IQLAdLifecycleDelegate {
public:
    virtual ~IQLAdLifecycleDelegate() = default;

    // Called before every load. If it returns false, the request is dropped.
    virtual bool CanLoadAd(const AdLocationConfig& adLocationConfig) = 0;

    // Called before every show. The name is that of the provider that would show a rewarded ad; for an
    // interstitial it is empty.
    virtual bool CanShowAd(const AdLocationConfig& adLocationConfig, const std::string& adProviderName) = 0;

    virtual ForcedProvider ForceProvider() = 0;
};

}
