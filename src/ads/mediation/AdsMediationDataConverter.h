/*
 * Declares stateless conversions, one for each combination of records that the used SDK events
 * carry. Their signatures must match those events, because the ad providers pass them to the
 * mediators as function pointers.
 */
#pragma once

#include "ads/data/RawAdData.h"
#include "ads/mediation/AdsMediationSdk.h"

namespace AdsMediationIntegration {

// Converts the records of the mediation SDK to RawAdData.
class AdsMediationDataConverter {
public:
    AdsMediationDataConverter() = delete;

    using AdData = Engine::Ref<QLCore::Ads::RawAdData>;

    static AdData FromAdInfo(const SdkAdInfo& adInfo);
    static AdData FromImpressionData(const SdkImpressionData& impressionData);
    static AdData FromError(const SdkError& error);
    static AdData FromErrorAndAdInfo(const SdkError& error, const SdkAdInfo& adInfo);
    static AdData FromPlacementAndAdInfo(const SdkPlacement& placement, const SdkAdInfo& adInfo);
};

}
