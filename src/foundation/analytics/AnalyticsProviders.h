#pragma once

#include "engine/tasks/Task.h"
#include "foundation/analytics/AnalyticsAppInfo.h"
#include "foundation/analytics/AnalyticsPlatformInfo.h"
#include "foundation/analytics/BaseAnalyticsEvent.h"

// What the analytics need from the game that uses them.
namespace Vostra::VXCore::Analytics {

// The library's own events whose revision the game may set.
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

// Takes events to where they are evaluated. Events that were sent on another thread come on that thread.
class IAnalyticsLogger {
public:
    virtual ~IAnalyticsLogger() = default;

    // The default parameters are shared with the loggers after this one, which see every change to them.
    virtual void Track(BaseAnalyticsEvent& analyticsEvent, AnalyticsParameters& defaultParameters) = 0;

    // Of events with one of these bits in their flags, it is told.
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

// Makes what every event carries beside its own parameters.
class IAnalyticsDefaultParametersProvider {
public:
    virtual ~IAnalyticsDefaultParametersProvider() = default;
    virtual void Init(Engine::Ref<IAnalyticsAppInfoProvider> appInfoProvider,
        Engine::Ref<IAnalyticsPlatformInfoProvider> platformInfoProvider) = 0;
    virtual AnalyticsParameters GetDefaultParameters() = 0;
};

}
