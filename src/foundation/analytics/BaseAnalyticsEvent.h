#pragma once

#include "engine/core/Counted.h"
#include "engine/core/Stopwatch.h"
#include "engine/values/OrderedMap.h"

#include <limits>

namespace Vostra::VXCore::Analytics {

using AnalyticsParameters = Engine::OrderedMap<std::string, std::string>;

// Something that happened, told to the loggers by its name and parameters. Events fill their parameters when
// they are made, and then are sent: Make<SignOutEvent>()->Send().
class BaseAnalyticsEvent : public Engine::Counted {
public:
    // Numbers and flags are written with their type: see AnalyticsExtensions.
    AnalyticsParameters Parameters;

    // The bits of the loggers that hear of it: all of them, unless an event says otherwise.
    virtual int Flags() const { return std::numeric_limits<int>::max(); }

    virtual std::string Name() const = 0;

    // Counts the changes to what parameters the event has.
    virtual int Revision() const { return 0; }

    // Lets it take its turn with the other events. Any thread.
    void Send();

    // Tells the loggers inside this call, for an app that is about to stop. Before the analytics have begun
    // the event is lost.
    void SendImmediate();
};

// An event that measures how long something took.
class BaseAnalyticsEventStopwatch : public BaseAnalyticsEvent {
protected:
    Engine::Stopwatch Stopwatch;
};

}
