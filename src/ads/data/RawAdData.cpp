/*
 * Builds the log texts of the ad data structures. Each part formats its own fields on one line,
 * and RawAdData joins the four parts, each on a new line.
 */
#include "ads/data/RawAdData.h"

namespace QLCore::Ads::AdTypes::Base::Data {

using Engine::Format;

// The placeholder numbers follow the order of the arguments, so a new field needs both a
// placeholder and an argument in the matching position.
std::string RawAdInfo::ToString() const {
    return Format("[AdUnitId: {0}, AdFormat: {1}, NetworkName: {2}, NetworkPlacement: {3}, Placement: {4}, "
                  "CreativeId: {5}, Revenue: {6}, RevenuePrecision: {7}, LatencyMillis: {8}]",
        AdUnitId, AdFormat, NetworkName, NetworkPlacement, Placement, CreativeId, Revenue, RevenuePrecision,
        LatencyMillis);
}

std::string RawAdReward::ToString() const {
    return Format("[Label: {0}, Amount: {1}]", Label, Amount);
}

std::string RawAdError::ToString() const {
    return Format("[Code: {0}, Message: {1}, AdLoadFailureInfo: {2}, LatencyMillis: {3}]", Code, Message,
        AdLoadFailureInfo, LatencyMillis);
}

std::string RawAdContext::ToString() const {
    return Format("[ProviderName: {0}, OpportunityId: {1}, AdLocationConfig: {2}, AdPlacementType: {3}, "
                  "Retries: {4}]",
        ProviderName, OpportunityId, AdLocationConfig, AdPlacementType, Retries);
}

// The text starts with a line break, so the parts stand below whatever a log message puts before
// them.
std::string RawAdData::ToString() const {
    return Format("\nInfo: {0}, \nReward: {1}, \nError: {2}, \nContext: {3}", Info, Reward, Error, Context);
}

}
