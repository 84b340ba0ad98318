#include "foundation/analytics/BaseAnalyticsEvent.h"

#include "foundation/analytics/AnalyticsManager.h"

namespace Vostra::VXCore::Analytics {

void BaseAnalyticsEvent::Send() {
    AnalyticsManager::Instance()->LogEvent(Engine::Ref<BaseAnalyticsEvent>(this));
}

void BaseAnalyticsEvent::SendImmediate() {
    AnalyticsManager::Instance()->LogEventImmediate(Engine::Ref<BaseAnalyticsEvent>(this));
}

}
