#include "foundation/analytics/AnalyticsManager.h"

#include "engine/core/Log.h"
#include "engine/core/SharedPart.h"
#include "engine/tasks/Waits.h"
#include "foundation/analytics/DefaultParametersProvider.h"
#include "foundation/threading/MainThreadRunner.h"

namespace Vostra::VXCore::Analytics {

using namespace Engine;

namespace {

constexpr double SecondsBetweenEvents = 0.1;

}

AnalyticsManager::AnalyticsManager()
    : _defaultParametersProvider(Make<DefaultParametersProvider>()) {}

Ref<AnalyticsManager> AnalyticsManager::Instance() {
    return SharedPart<AnalyticsManager>();
}

Task<> AnalyticsManager::Init(Ref<AnalyticsLoggersProviderBase> loggersProvider,
    Ref<IAnalyticsAppInfoProvider> appInfoProvider, Ref<IAnalyticsPlatformInfoProvider> platformInfoProvider,
    Ref<IAnalyticsDefaultParametersProvider> overrideDefaultParametersProvider) {
    if (overrideDefaultParametersProvider) {
        const std::lock_guard lock(_lock);
        _defaultParametersProvider = overrideDefaultParametersProvider;
    }
    AddLoggers(loggersProvider.Get());
    if (!appInfoProvider)
        throw InvalidOperationError("AppInfoProvider is null.");
    co_await appInfoProvider->Init();
    SetDefaultEventsRevision(appInfoProvider->GetDefaultEventsRevision());
    if (!platformInfoProvider)
        throw InvalidOperationError("PlatformInfoProvider is null.");
    co_await platformInfoProvider->Init();
    _defaultParametersProvider->Init(appInfoProvider, platformInfoProvider);

    std::vector<Ref<BaseAnalyticsEvent>> pending;
    {
        const std::lock_guard lock(_lock);
        _isInitialized = true;
        pending.swap(_pending);
    }
    for (Ref<BaseAnalyticsEvent>& analyticsEvent : pending)
        LogEvent(std::move(analyticsEvent));
}

void AnalyticsManager::AddLoggers(AnalyticsLoggersProviderBase* loggersProvider) {
    if (!loggersProvider)
        throw InvalidOperationError("AnalyticsLoggersProvider id NULL. Fill it with an object that extends "
                                    "AnalyticsLoggersProviderBase.");
    for (const Ref<IAnalyticsLogger>& logger : loggersProvider->GetLoggersList()) {
        const int flag = logger->GetLoggerFlag();
        try {
            const std::lock_guard lock(_lock);
            _loggers.Add(flag, logger);
        } catch (const std::exception& failure) {
            Log::Error(Format("Error adding Logger with mask '{0}'", flag));
            Log::Error(failure.what());
        }
    }
}

void AnalyticsManager::SetDefaultEventsRevision(OrderedMap<DefaultEventsTypes, int> revisions) {
    const std::lock_guard lock(_lock);
    _defaultEventsRevision = std::move(revisions);
}

void AnalyticsManager::LogEvent(Ref<BaseAnalyticsEvent> analyticsEvent) {
    {
        const std::lock_guard lock(_lock);
        if (!_isInitialized) {
            _pending.push_back(std::move(analyticsEvent));
            return;
        }
    }
    if (!IsMainThread()) {
        Process(*analyticsEvent);
        return;
    }
    _queue.push_back(std::move(analyticsEvent));
    if (!_drain)
        StartDrain();
}

void AnalyticsManager::LogEventImmediate(Ref<BaseAnalyticsEvent> analyticsEvent) {
    Process(*analyticsEvent);
}

void AnalyticsManager::StartDrain() {
    _drain.emplace();
    MainThreadRunner::Run(
        [self = Ref<AnalyticsManager>(this), token = _drain->Token()] { self->Drain(token).Forget(); },
        _drain->Token());
}

Task<> AnalyticsManager::Drain(CancellationToken token) {
    while (!_queue.empty()) {
        Process(*TakeQueued());
        co_await RealDelay(SecondsBetweenEvents);
        // OnDisable has emptied the queue, and another Drain may have started since.
        if (token.IsCancelled())
            co_return;
    }
    _drain.reset();
}

Ref<BaseAnalyticsEvent> AnalyticsManager::TakeQueued() {
    Ref<BaseAnalyticsEvent> first = std::move(_queue.front());
    _queue.pop_front();
    return first;
}

void AnalyticsManager::OnDisable() {
    if (_drain)
        _drain->Cancel();
    _drain.reset();
    while (!_queue.empty())
        Process(*TakeQueued());
}

int AnalyticsManager::GetDefaultEventRevision(DefaultEventsTypes eventType) const {
    const std::lock_guard lock(_lock);
    return _defaultEventsRevision.ValueOr(eventType, 0);
}

void AnalyticsManager::Process(BaseAnalyticsEvent& analyticsEvent) {
    Loggers loggers;
    Ref<IAnalyticsDefaultParametersProvider> defaultParametersProvider;
    {
        const std::lock_guard lock(_lock);
        loggers = _loggers;
        defaultParametersProvider = _defaultParametersProvider;
    }
    if (loggers.IsEmpty())
        return;
    Log::Guard([&] {
        AnalyticsParameters defaults = defaultParametersProvider->GetDefaultParameters();
        const int flags = analyticsEvent.Flags();
        for (const auto& [flag, logger] : loggers) {
            if (flags & flag)
                Log::Guard([&] { logger->Track(analyticsEvent, defaults); });
        }
    });
}

}
