/*
 * Copies the SDK's records into newly made RawAdData objects, filling the Info part, the Error
 * part or both. The converters for two records start from FromAdInfo and add what the other record
 * holds.
 */
#include "ads/mediation/AdsMediationDataConverter.h"

namespace AdsMediationIntegration {

using AdData = AdsMediationDataConverter::AdData;

AdData AdsMediationDataConverter::FromAdInfo(const SdkAdInfo& adInfo) {
    const auto data = Engine::Make<QLCore::Ads::RawAdData>();
    data->Info.AdUnitId = adInfo.AdUnitId;
    // AdUnit holds the format's name, while the slot's id is in AdUnitId.
    data->Info.AdFormat = adInfo.AdUnit;
    data->Info.NetworkName = adInfo.AdNetwork;
    data->Info.NetworkPlacement = adInfo.InstanceName;
    // Missing revenue becomes 0, so receivers can't tell it from a reported zero.
    data->Info.Revenue = adInfo.Revenue.value_or(0);
    data->Info.RevenuePrecision = adInfo.Precision;
    data->Info.LatencyMillis = -1;
    return data;
}

// A pointer to FromAdInfo would not match the impression event's signature, hence this separate
// function.
AdData AdsMediationDataConverter::FromImpressionData(const SdkImpressionData& impressionData) {
    return FromAdInfo(impressionData);
}

AdData AdsMediationDataConverter::FromError(const SdkError& error) {
    const auto data = Engine::Make<QLCore::Ads::RawAdData>();
    data->Error.Code = std::to_string(error.Code);
    data->Error.Message = error.Description;
    data->Error.LatencyMillis = -1;
    return data;
}

AdData AdsMediationDataConverter::FromErrorAndAdInfo(const SdkError& error, const SdkAdInfo& adInfo) {
    const AdData data = FromAdInfo(adInfo);
    data->Error = FromError(error)->Error;
    return data;
}

AdData AdsMediationDataConverter::FromPlacementAndAdInfo(
    const SdkPlacement& placement, const SdkAdInfo& adInfo) {
    const AdData data = FromAdInfo(adInfo);
    data->Info.Placement = placement.PlacementName;
    return data;
}

}
