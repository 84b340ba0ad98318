#pragma once

#include "foundation/analytics/events/DefaultEvent.h"

namespace Vostra::VXCore::Analytics::Scripts::DefaultEvents::Ads {

using Analytics::DefaultEvents::DefaultEvent;

// Describes an advertisement.
struct AdParameters {
    std::string AdType;
    std::string Location;
    std::string OpportunityId;
    std::string AdProviderName;
    std::string AdNetwork;
    std::string Precision;
    std::int64_t LatencyMillis = 0;
    double PublisherRevenue = 0;
    std::string CreativeId;
};

class AdRequestEvent final : public DefaultEvent<DefaultEventsTypes::AdRequestEvent> {
public:
    explicit AdRequestEvent(const AdParameters& ad);

    std::string Name() const override { return "ad_request"; }
};

class AdCacheCompletedEvent final : public DefaultEvent<DefaultEventsTypes::AdCacheCompletedEvent> {
public:
    explicit AdCacheCompletedEvent(const AdParameters& ad);

    std::string Name() const override { return "ad_cache_completed"; }
};

class AdClickedEvent final : public DefaultEvent<DefaultEventsTypes::AdClickedEvent> {
public:
    explicit AdClickedEvent(const AdParameters& ad);

    std::string Name() const override { return "ad_clicked"; }
};

// An advertisement was seen. The event also contains its revenue.
class AdImpressionEvent final : public DefaultEvent<DefaultEventsTypes::AdImpressionEvent> {
public:
    explicit AdImpressionEvent(const AdParameters& ad);

    std::string Name() const override { return "ad_impression"; }
};

// An advertisement was closed. The event also contains its revenue.
class AdClosedEvent final : public DefaultEvent<DefaultEventsTypes::AdClosedEvent> {
public:
    explicit AdClosedEvent(const AdParameters& ad);

    std::string Name() const override { return "ad_closed"; }
};

}
