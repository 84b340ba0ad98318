#pragma once

#include <chrono>
#include <functional>
#include <memory>

namespace Engine {

namespace Detail {

class TimerSchedule;
struct ScheduledTimer;

}

// Calls a function again and again, on a worker thread. Where the clocks are moved by hand, so is this: the
// frame that brings the time calls the function, on another thread too, and goes on when that has returned.
// Made on the main thread, used on any.
class PeriodicTimer {
public:
    PeriodicTimer(std::chrono::milliseconds interval, std::function<void()> tick);
    ~PeriodicTimer();
    PeriodicTimer(const PeriodicTimer&) = delete;
    PeriodicTimer& operator=(const PeriodicTimer&) = delete;

    // Begins to tick, at first after one interval. If it is running already, nothing changes and the answer
    // is no.
    bool Start();

    // A tick that is under way goes on to its end.
    void Stop();

private:
    std::shared_ptr<Detail::TimerSchedule> _schedule;
    std::shared_ptr<Detail::ScheduledTimer> _timer;
};

}
