#pragma once

#include "ads/configuration/AdLocationConfig.h"

namespace QLCore::Ads::AdTypes::Base::Data {

// What the ad network says about an ad.
struct RawAdInfo {
    std::string AdUnitId;
    std::string AdFormat;
    std::string NetworkName;
    std::string NetworkPlacement;
    std::string Placement;
    std::string CreativeId;
    double Revenue = 0;
    // How exact the revenue is.
    std::string RevenuePrecision;
    // The time that the ad took to load; -1 if that is not known.
    std::int64_t LatencyMillis = 0;

    std::string ToString() const;
};

struct RawAdReward {
    std::string Label;
    int Amount = 0;

    std::string ToString() const;
};

struct RawAdError {
    std::string Code;
    std::string Message;
    std::string AdLoadFailureInfo;
    std::int64_t LatencyMillis = 0;

    std::string ToString() const;
};

// What the ads library itself knows about an ad.
struct RawAdContext {
    std::string ProviderName;
    // All events of one ad have the same id.
    std::string OpportunityId;
    Engine::Ref<Ads::AdLocationConfig> AdLocationConfig;
    AdConfig::AdPlacementType AdPlacementType = AdConfig::AdPlacementType::Interstitial;
    int Retries = 0;

    // The name of the location, or an empty text.
    std::string Location() const { return AdLocationConfig ? AdLocationConfig->Location() : std::string(); }

    std::string ToString() const;
};

// All data about an ad at one event. Each event has its own instance, and listeners may add to it before they
// pass it on.
class RawAdData final : public Engine::Counted {
public:
    RawAdInfo Info;
    RawAdReward Reward;
    RawAdError Error;
    RawAdContext Context;

    std::string ToString() const;
};

}

namespace QLCore::Ads {

using AdTypes::Base::Data::RawAdData;

}
