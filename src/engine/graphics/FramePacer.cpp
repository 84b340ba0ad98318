#include "engine/graphics/FramePacer.h"

#include "engine/core/Clock.h"

#include <algorithm>
#include <chrono>
#include <thread>

namespace Engine {

double FramePacer::Wait(int framesPerSecond) {
    const double wait = SecondsUntilDue(Clock::RealTime(), framesPerSecond);
    if (wait > 0)
        std::this_thread::sleep_for(std::chrono::duration<double>(wait));
    const double now = Clock::RealTime();
    const double passed = _last < 0 ? 0 : now - _last;
    _last = now;
    return passed;
}

double FramePacer::SecondsUntilDue(double now, int framesPerSecond) {
    const double due = std::max(_due, now);
    _due = due + 1.0 / std::max(framesPerSecond, 1);
    return due - now;
}

}
