#include "services/ads/AdAnalyticsProvider.h"

#include "foundation/analytics/events/AdEvents.h"
#include "world/analytics/AdErrorEvent.h"

namespace Quenlow::Zimbary::Gameplay::Ads {

using namespace Analytics::GameAnalyticsEvent;
using namespace Vostra::VXCore::Analytics::Scripts::DefaultEvents::Ads;
using Engine::Make;
using ::QLCore::Ads::RawAdData;

namespace {

AdParameters ParametersOf(const RawAdData& data) {
    return {
        .AdType = Engine::EnumeratorName(data.Context.AdPlacementType),
        .Location = data.Context.Location(),
        .OpportunityId = data.Context.OpportunityId,
        .AdProviderName = data.Context.ProviderName,
        .AdNetwork = data.Info.NetworkName,
        .Precision = data.Info.RevenuePrecision,
        .LatencyMillis = data.Info.LatencyMillis,
        .PublisherRevenue = data.Info.Revenue,
        .CreativeId = data.Info.CreativeId,
    };
}

}

void AdAnalyticsProvider::LogAdRequest(const RawAdData& rawAdData) {
    Make<AdRequestEvent>(ParametersOf(rawAdData))->Send();
}

void AdAnalyticsProvider::LogAdCacheCompleted(const RawAdData& rawAdData) {
    Make<AdCacheCompletedEvent>(ParametersOf(rawAdData))->Send();
}

void AdAnalyticsProvider::LogAdImpressionThreadUnsafe(const RawAdData& rawAdData) {
    Make<AdImpressionEvent>(ParametersOf(rawAdData))->Send();
}

void AdAnalyticsProvider::LogAdClicked(const RawAdData& rawAdData) {
    Make<AdClickedEvent>(ParametersOf(rawAdData))->Send();
}

void AdAnalyticsProvider::LogAdClosed(const RawAdData& rawAdData) {
    Make<AdClosedEvent>(ParametersOf(rawAdData))->Send();
}

void AdAnalyticsProvider::LogAdError(const RawAdData& rawAdData) {
    Make<AdErrorEvent>(rawAdData.Context.Location(), AdErrorType::AdError, rawAdData.Context.Retries,
        rawAdData.Error.Code, rawAdData.Error.Message, rawAdData.Error.LatencyMillis,
        rawAdData.Info.CreativeId)
        ->Send();
}

}
