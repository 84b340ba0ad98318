#pragma once

#include "foundation/analytics/AnalyticsManager.h"

namespace Vostra::VXCore::Analytics::DefaultEvents {

// Base of the events that come with the library: the game sets their revisions.
template <DefaultEventsTypes Kind>
class DefaultEvent : public BaseAnalyticsEvent {
public:
    int Revision() const final { return AnalyticsManager::Instance()->GetDefaultEventRevision(Kind); }
};

}
