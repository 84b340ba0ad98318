#include "things/props/DemoInitializer.h"

#include "foundation/analytics/AnalyticsManager.h"
#include "foundation/analytics/events/AccountEvents.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::Analytics;
using Vostra::VXCore::Analytics::AnalyticsManager;

Task<> DemoInitializer::Begin() {
    _logger = Make<AnalyticsLoggerProvider>([] { return PlayerAccount(); });
    co_await _logger->Init();
    co_await AnalyticsManager::Instance()->Init(_logger, _logger, _logger, _logger);
    _fireTestEvent->Clicked().Subscribe(this, &DemoInitializer::FireTestEvent);
}

void DemoInitializer::FireTestEvent() {
    Make<Vostra::VXCore::Analytics::DefaultEvents::OpenEvent>(false)->Send();
}

void DemoInitializer::OnDisabled() {
    AnalyticsManager::Instance()->OnDisable();
}
