#pragma once

#include "foundation/analytics/AnalyticsManager.h"

namespace Vostra::VXCore::Analytics::DefaultEvents {

// Base of the library's own events. The game sets their revisions.
template <DefaultEventsTypes Kind>
class DefaultEvent : public BaseAnalyticsEvent {
public:
    int Revision() const final { return AnalyticsManager::Instance()->GetDefaultEventRevision(Kind); }
};

}
