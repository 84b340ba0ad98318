#pragma once

#include "engine/tasks/Cancellation.h"
#include "foundation/analytics/AnalyticsProviders.h"

#include <deque>
#include <mutex>

namespace Vostra::VXCore::Analytics {

// Where all events pass on their way to the loggers. They wait until it has been initialised; from then on
// those of the main thread are told one at a time, with a pause after each, and those of other threads at
// once. A logger that fails keeps no other logger and no later event from being told.
class AnalyticsManager final : public Engine::Counted {
public:
    AnalyticsManager();

    // The running engine's own. Any thread.
    static Engine::Ref<AnalyticsManager> Instance();

    // Fails if a provider is missing, the last one aside, or if one fails; then events go on waiting.
    Engine::Task<> Init(Engine::Ref<AnalyticsLoggersProviderBase> loggersProvider,
        Engine::Ref<IAnalyticsAppInfoProvider> appInfoProvider,
        Engine::Ref<IAnalyticsPlatformInfoProvider> platformInfoProvider,
        Engine::Ref<IAnalyticsDefaultParametersProvider> overrideDefaultParametersProvider);

    // Any thread.
    void LogEvent(Engine::Ref<BaseAnalyticsEvent> analyticsEvent);

    // Tells the loggers inside this call, whatever waits. Any thread.
    void LogEventImmediate(Engine::Ref<BaseAnalyticsEvent> analyticsEvent);

    // Tells everything that still has to take its turn, now.
    void OnDisable();

    // 0 unless the game has said otherwise.
    int GetDefaultEventRevision(DefaultEventsTypes eventType) const;

    // What reaches every logger.
    static constexpr int AllTrackersFlag = std::numeric_limits<int>::max();

private:
    void AddLoggers(AnalyticsLoggersProviderBase* loggersProvider);
    void SetDefaultEventsRevision(Engine::OrderedMap<DefaultEventsTypes, int> revisions);
    void StartDrain();
    Engine::Task<> Drain(Engine::CancellationToken token);
    Engine::Ref<BaseAnalyticsEvent> TakeQueued();
    void Process(BaseAnalyticsEvent& analyticsEvent);

    using Loggers = Engine::OrderedMap<int, Engine::Ref<IAnalyticsLogger>>;

    // Never held while a logger or provider runs.
    mutable std::mutex _lock;
    bool _isInitialized = false;
    Loggers _loggers;
    Engine::Ref<IAnalyticsDefaultParametersProvider> _defaultParametersProvider;
    Engine::OrderedMap<DefaultEventsTypes, int> _defaultEventsRevision;
    // Before the initialisation has ended.
    std::vector<Engine::Ref<BaseAnalyticsEvent>> _pending;

    // Main thread only.
    std::deque<Engine::Ref<BaseAnalyticsEvent>> _queue;
    std::optional<Engine::CancellationSource> _drain;
};

}
