#pragma once

#include <chrono>
#include <functional>
#include <memory>

namespace Engine {

namespace Detail {

class TimerSchedule;
struct ScheduledTimer;

}

// Calls a function at regular intervals on a thread that all timers share. If the clocks are moved by hand,
// each frame makes the calls that are due, also on another thread, and waits for them. A timer is made on the
// main thread and may be used on any.
class PeriodicTimer {
public:
    PeriodicTimer(std::chrono::milliseconds interval, std::function<void()> tick);
    ~PeriodicTimer();
    PeriodicTimer(const PeriodicTimer&) = delete;
    PeriodicTimer& operator=(const PeriodicTimer&) = delete;

    // Starts the calls, the first one after one interval. Returns false if the timer is already running; then
    // nothing changes.
    bool Start();

    // Stops the calls. A call that is under way runs to its end.
    void Stop();

private:
    std::shared_ptr<Detail::TimerSchedule> _schedule;
    std::shared_ptr<Detail::ScheduledTimer> _timer;
};

}
