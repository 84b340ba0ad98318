#pragma once

#include "engine/tasks/Task.h"
#include "foundation/analytics/AnalyticsAppInfo.h"
#include "foundation/analytics/AnalyticsPlatformInfo.h"
#include "foundation/analytics/BaseAnalyticsEvent.h"

// Interfaces that the game implements for the analytics.
namespace Vostra::VXCore::Analytics {

// The library's own events. The game may set their revisions.
enum class DefaultEventsTypes {
    AdCacheCompletedEvent = 1,
    AdClickedEvent = 2,
    AdImpressionEvent = 3,
    AdRequestEvent = 4,
    AdClosedEvent = 5,
    LinkCredentialsEvent = 10,
    MediaAttributionEvent = 11,
    OpenEvent = 13,
    SignOutEvent = 18,
    SignUpEvent = 25,
    TransactionEvent = 29,
};

// Sends events to an analytics service. An event that was logged on another thread is tracked on that thread.
class IAnalyticsLogger {
public:
    virtual ~IAnalyticsLogger() = default;

    // Changes to the default parameters are seen by the loggers after this one.
    virtual void Track(BaseAnalyticsEvent& analyticsEvent, AnalyticsParameters& defaultParameters) = 0;

    // The logger receives only events whose flags share a bit with this value.
    virtual int GetLoggerFlag() const = 0;
};

class AnalyticsLoggersProviderBase {
public:
    virtual ~AnalyticsLoggersProviderBase() = default;
    virtual std::vector<Engine::Ref<IAnalyticsLogger>> GetLoggersList() = 0;
};

class IAnalyticsAppInfoProvider {
public:
    virtual ~IAnalyticsAppInfoProvider() = default;
    virtual Engine::Task<> Init() = 0;
    virtual AnalyticsAppInfo GetAppInfo() = 0;
    // Events without an entry have revision 0.
    virtual Engine::OrderedMap<DefaultEventsTypes, int> GetDefaultEventsRevision() = 0;
};

class IAnalyticsPlatformInfoProvider {
public:
    virtual ~IAnalyticsPlatformInfoProvider() = default;
    virtual Engine::Task<> Init() = 0;
    virtual AnalyticsPlatformInfo GetPlatformInfo() = 0;
};

// Creates the parameters that are added to each event.
class IAnalyticsDefaultParametersProvider {
public:
    virtual ~IAnalyticsDefaultParametersProvider() = default;
    virtual void Init(Engine::Ref<IAnalyticsAppInfoProvider> appInfoProvider,
        Engine::Ref<IAnalyticsPlatformInfoProvider> platformInfoProvider) = 0;
    virtual AnalyticsParameters GetDefaultParameters() = 0;
};

}
