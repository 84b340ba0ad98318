#pragma once

#include "engine/tasks/Cancellation.h"
#include "foundation/analytics/AnalyticsProviders.h"

#include <deque>
#include <mutex>

namespace Vostra::VXCore::Analytics {

// Passes analytics events to the loggers. Events wait until the manager is initialised. Afterwards, those
// from the main thread are processed one at a time, with a pause after each, and those from other threads at
// once. A failure of a logger affects neither other loggers nor later events.
class AnalyticsManager final : public Engine::Counted {
public:
    AnalyticsManager();

    // The manager of the running engine. May be called on any thread.
    static Engine::Ref<AnalyticsManager> Instance();

    // Fails if one of the first three providers is missing, or if a provider fails. Events then continue to
    // wait.
    Engine::Task<> Init(Engine::Ref<AnalyticsLoggersProviderBase> loggersProvider,
        Engine::Ref<IAnalyticsAppInfoProvider> appInfoProvider,
        Engine::Ref<IAnalyticsPlatformInfoProvider> platformInfoProvider,
        Engine::Ref<IAnalyticsDefaultParametersProvider> overrideDefaultParametersProvider);

    // May be called on any thread.
    void LogEvent(Engine::Ref<BaseAnalyticsEvent> analyticsEvent);

    // Passes the event to the loggers before the call returns, ahead of all waiting events. May be called on
    // any thread.
    void LogEventImmediate(Engine::Ref<BaseAnalyticsEvent> analyticsEvent);

    // Processes all queued events at once.
    void OnDisable();

    // The revision that the game has set for the event, or 0.
    int GetDefaultEventRevision(DefaultEventsTypes eventType) const;

    // The flags of an event for all loggers.
    static constexpr int AllTrackersFlag = std::numeric_limits<int>::max();

private:
    void AddLoggers(AnalyticsLoggersProviderBase* loggersProvider);
    void SetDefaultEventsRevision(Engine::OrderedMap<DefaultEventsTypes, int> revisions);
    void StartDrain();
    Engine::Task<> Drain(Engine::CancellationToken token);
    Engine::Ref<BaseAnalyticsEvent> TakeQueued();
    void Process(BaseAnalyticsEvent& analyticsEvent);

    using Loggers = Engine::OrderedMap<int, Engine::Ref<IAnalyticsLogger>>;

    // Never held while a logger or provider is called.
    mutable std::mutex _lock;
    bool _isInitialized = false;
    Loggers _loggers;
    Engine::Ref<IAnalyticsDefaultParametersProvider> _defaultParametersProvider;
    Engine::OrderedMap<DefaultEventsTypes, int> _defaultEventsRevision;
    // Events that were logged before the initialisation ended.
    std::vector<Engine::Ref<BaseAnalyticsEvent>> _pending;

    // Events from the main thread that wait for their turn. Main thread only.
    std::deque<Engine::Ref<BaseAnalyticsEvent>> _queue;
    std::optional<Engine::CancellationSource> _drain;
};

}
