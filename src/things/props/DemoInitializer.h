#pragma once

#include "engine/ui/Button.h"
#include "session/analytics/AnalyticsLoggerProvider.h"

// The analytics' test scene: a button that sends an event.
class DemoInitializer final : public Engine::Component {
public:
    Engine::Handle<Engine::Button> _fireTestEvent;

    void OnStarted() override { Begin().Forget(); }

    void OnDisabled() override;

private:
    Engine::Task<> Begin();
    void FireTestEvent();

    Engine::Ref<Quenlow::Zimbary::Gameplay::Analytics::AnalyticsLoggerProvider> _logger;
};
