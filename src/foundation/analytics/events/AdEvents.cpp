#include "foundation/analytics/events/AdEvents.h"

#include "foundation/analytics/AnalyticsExtensions.h"

namespace Vostra::VXCore::Analytics::Scripts::DefaultEvents::Ads {

namespace {

enum class Revenue : bool { Omitted, Included };

AnalyticsParameters ParametersOf(const AdParameters& ad, Revenue revenue) {
    AnalyticsParameters parameters = {
        {"opportunityId", ad.OpportunityId},
        {"location", ad.Location},
        {"adType", ad.AdType},
        {"adProvider", ad.AdProviderName},
        {"adNetwork", ad.AdNetwork},
    };
    if (revenue == Revenue::Included) {
        parameters.Add("publisherRevenue", AnalyticsExtensions::DoubleToParameterString(ad.PublisherRevenue));
        parameters.Add("precision", ad.Precision);
    }
    parameters.Add("latencyMillis", AnalyticsExtensions::LongToParameterString(ad.LatencyMillis));
    parameters.Add("creativeId", ad.CreativeId);
    return parameters;
}

}

AdRequestEvent::AdRequestEvent(const AdParameters& ad) {
    Parameters = ParametersOf(ad, Revenue::Omitted);
}

AdCacheCompletedEvent::AdCacheCompletedEvent(const AdParameters& ad) {
    Parameters = ParametersOf(ad, Revenue::Omitted);
}

AdClickedEvent::AdClickedEvent(const AdParameters& ad) {
    Parameters = ParametersOf(ad, Revenue::Omitted);
}

AdImpressionEvent::AdImpressionEvent(const AdParameters& ad) {
    Parameters = ParametersOf(ad, Revenue::Included);
}

AdClosedEvent::AdClosedEvent(const AdParameters& ad) {
    Parameters = ParametersOf(ad, Revenue::Included);
}

}
