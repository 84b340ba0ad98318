/*
 * Turns ad events into analytics reports. Requests and loads go through Log, which first adds the
 * provider's name and the format. Clicks, impressions and closes go through LogOnce, which drops
 * repeats and then calls Log. Errors go to the analytics provider with the context they arrived
 * with.
 */
#include "ads/analytics/AdAnalyticsListeners.h"

namespace QLCore::Ads::Analytics {

void AdAnalyticsListener::Log(RawAdData& data, Report report) {
    data.Context.ProviderName = ProviderName();
    data.Context.AdPlacementType = _placementType;
    (_analyticsProvider.Get()->*report)(data);
}

// Keeps just the last id, so ids A, A, B give two reports. The remembered id starts empty, so an
// event without an id is dropped until another id has been seen.
void AdAnalyticsListener::LogOnce(std::string& lastOpportunityId, RawAdData& data, Report report) {
    if (data.Context.OpportunityId == lastOpportunityId)
        return;
    lastOpportunityId = data.Context.OpportunityId;
    Log(data, report);
}

void AdAnalyticsListener::OnAdRequest(RawAdData& data) {
    Log(data, &IAdsAnalyticsProvider::LogAdRequest);
}

void AdAnalyticsListener::OnAdLoaded(RawAdData& data) {
    Log(data, &IAdsAnalyticsProvider::LogAdCacheCompleted);
}

void AdAnalyticsListener::OnAdLoadingError(RawAdData& data) {
    _analyticsProvider->LogAdError(data);
}

void AdAnalyticsListener::OnAdShowingError(RawAdData& data) {
    _analyticsProvider->LogAdError(data);
}

void AdAnalyticsListener::OnAdClicked(RawAdData& data) {
    LogOnce(_lastClickId, data, &IAdsAnalyticsProvider::LogAdClicked);
}

void AdAnalyticsListener::OnAdImpression(RawAdData& data) {
    LogOnce(_lastImpressionId, data, &IAdsAnalyticsProvider::LogAdImpressionThreadUnsafe);
}

void AdAnalyticsListener::OnAdClosed(RawAdData& data) {
    LogOnce(_lastCloseId, data, &IAdsAnalyticsProvider::LogAdClosed);
}

}
