#pragma once

#include "engine/core/Counted.h"
#include "engine/core/Stopwatch.h"
#include "engine/values/OrderedMap.h"

#include <limits>

namespace Vostra::VXCore::Analytics {

using AnalyticsParameters = Engine::OrderedMap<std::string, std::string>;

// An event for the analytics loggers, with a name and parameters. An event sets its parameters in its
// constructor and is then sent: Make<SignOutEvent>()->Send().
class BaseAnalyticsEvent : public Engine::Counted {
public:
    // Numbers and flags are written with their type; see AnalyticsExtensions.
    AnalyticsParameters Parameters;

    // The bits of the loggers that receive the event; by default all.
    virtual int Flags() const { return std::numeric_limits<int>::max(); }

    virtual std::string Name() const = 0;

    // The version of the event's set of parameters.
    virtual int Revision() const { return 0; }

    // Adds the event to the queue of the AnalyticsManager. May be called on any thread.
    void Send();

    // Passes the event to the loggers before the call returns, for an app that is about to stop. The event is
    // lost if the AnalyticsManager is not initialised.
    void SendImmediate();
};

// An event that measures how long something took.
class BaseAnalyticsEventStopwatch : public BaseAnalyticsEvent {
protected:
    Engine::Stopwatch Stopwatch;
};

}
