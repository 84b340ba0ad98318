#pragma once

#include "ads/configuration/AdLocationConfig.h"

namespace QLCore::Ads::AdTypes::Base::Data {

// The ad that is served.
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
    // How long it took to load; -1 if that is not known.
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

// What the library knows of the ad.
struct RawAdContext {
    std::string ProviderName;
    // Ties the events of one ad together.
    std::string OpportunityId;
    Engine::Ref<Ads::AdLocationConfig> AdLocationConfig;
    AdConfig::AdPlacementType AdPlacementType = AdConfig::AdPlacementType::Interstitial;
    int Retries = 0;

    // The name of the place in the game, or none.
    std::string Location() const { return AdLocationConfig ? AdLocationConfig->Location() : std::string(); }

    std::string ToString() const;
};

// All that is known of an ad at one event. Each event has a new one, and whoever passes it on may add to it.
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
