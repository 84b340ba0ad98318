/*
 * Creates and completes the data that ad events carry, and computes the wait after failed loads.
 */
#include "ads/machine/QLAdStateContext.h"

#include "engine/values/Random.h"

namespace QLCore::Ads::AdTypes::Base {

float StateUtils::RetryDelay(int retryCount) {
    // The cap is on the exponent: 0 gives 1 second, 3 gives 8, and 6 or more gives 64.
    return std::exp2(static_cast<float>(std::min(retryCount, 6)));
}

void QLAdStateContext::CreateOpportunityId() {
    OpportunityId = Engine::NewGuid();
}

AdConfig::AdPlacementType QLAdStateContext::PlacementType() const {
    // Without a config the type is Unknown; ConvertToRawAdData likewise leaves the ad unit id
    // unset.
    return _config ? _config->AdType() : AdConfig::AdPlacementType::Unknown;
}

Engine::Ref<RawAdData> QLAdStateContext::ConvertToRawAdData() const {
    const auto data = Engine::Make<RawAdData>();
    if (_config)
        data->Info.AdUnitId = _config->AdId();
    StampOpportunity(*data);
    return data;
}

void QLAdStateContext::StampLocation(RawAdData& data) const {
    // Replaces what the data held before, so it must run before the event is raised.
    data.Context.AdLocationConfig = CurrentAdLocationConfig;
    data.Context.AdPlacementType = PlacementType();
}

void QLAdStateContext::StampOpportunity(RawAdData& data) const {
    StampLocation(data);
    data.Context.OpportunityId = OpportunityId;
}

}
