#pragma once

#include "engine/core/Clock.h"
#include "engine/ui/PointerEvent.h"

namespace Engine {

// Recognizes double clicks on one object, for those on which the second click would take back the first one
// or do something that isn't meant.
class DoubleClick {
public:
    // Whether a click now is the second one of a double click. Called for each click. The one after a second
    // one counts again, however fast somebody taps.
    bool IsSecond() {
        const double now = Clock::RealTime();
        if (now - _latest < Time)
            return true;
        _latest = now;
        return false;
    }

    // The same for a press on an object so large that two quick presses may be meant for two places.
    bool IsSecond(const PointerEvent& press) {
        if (Distance(_place, press.PressPosition) >= Reach)
            _latest = -Time;
        if (IsSecond())
            return true;
        _place = press.PressPosition;
        return false;
    }

    // Two presses that are so near to each other in time, in seconds, and in place, in pixels, are a double
    // click.
    static constexpr double Time = 0.3;
    static constexpr float Reach = 20;

private:
    // The latest press that wasn't a second one.
    double _latest = -Time;
    Vector2 _place;
};

}
