#include "engine/net/PeriodicTimer.h"

#include "engine/core/Clock.h"
#include "engine/core/FrameClock.h"
#include "engine/core/Log.h"
#include "engine/core/Runtime.h"

#include <condition_variable>
#include <thread>

namespace Engine {

namespace Detail {

struct ScheduledTimer {
    double Interval;
    std::function<void()> Tick;
    // The real time of the next call.
    double Due = 0;
};

// The timers that are running.
class TimerSchedule {
public:
    bool Add(const std::shared_ptr<ScheduledTimer>& timer) {
        const std::lock_guard lock(_lock);
        if (std::ranges::find(_running, timer) != _running.end())
            return false;
        timer->Due = Clock::RealTime() + timer->Interval;
        _running.push_back(timer);
        _changed.notify_one();
        return true;
    }

    void Remove(const std::shared_ptr<ScheduledTimer>& timer) {
        const std::lock_guard lock(_lock);
        std::erase(_running, timer);
    }

    // Makes the calls that are due. If a timer has missed several, there is only one call.
    void RunDue() {
        while (const auto timer = TakeDue())
            Log::Guard(timer->Tick);
    }

    bool IsAnyDue() {
        const std::lock_guard lock(_lock);
        return std::ranges::any_of(
            _running, [](const auto& timer) { return timer->Due <= Clock::RealTime(); });
    }

    // Makes the calls at their times, until End is called.
    void Serve() {
        std::unique_lock lock(_lock);
        while (!_isEnding) {
            double wait = 3600;
            for (const auto& timer : _running)
                wait = std::min(wait, timer->Due - Clock::RealTime());
            if (wait > 0) {
                _changed.wait_for(lock, std::chrono::duration<double>(wait));
                continue;
            }
            lock.unlock();
            RunDue();
            lock.lock();
        }
    }

    void End() {
        const std::lock_guard lock(_lock);
        _isEnding = true;
        _changed.notify_one();
    }

private:
    std::shared_ptr<ScheduledTimer> TakeDue() {
        const std::lock_guard lock(_lock);
        const double now = Clock::RealTime();
        for (const auto& timer : _running) {
            if (timer->Due > now)
                continue;
            timer->Due += timer->Interval;
            if (timer->Due <= now)
                timer->Due = now + timer->Interval;
            return timer;
        }
        return nullptr;
    }

    std::mutex _lock;
    std::condition_variable _changed;
    std::vector<std::shared_ptr<ScheduledTimer>> _running;
    bool _isEnding = false;
};

}

namespace {

// Runs the timers of the running engine.
class TimerRunner {
public:
    TimerRunner() {
        if (Detail::theClock.IsLive()) {
            _thread = std::thread([schedule = Schedule] { schedule->Serve(); });
            return;
        }
        _ticking.emplace(Phase::Early, [schedule = Schedule] {
            if (schedule->IsAnyDue())
                std::thread([schedule] { schedule->RunDue(); }).join();
        });
    }

    ~TimerRunner() {
        Schedule->End();
        if (_thread.joinable())
            _thread.join();
    }

    const std::shared_ptr<Detail::TimerSchedule> Schedule = std::make_shared<Detail::TimerSchedule>();

private:
    // Only one of these is used: the thread if the clocks are live, otherwise the work in each frame.
    std::thread _thread;
    std::optional<PhaseWork> _ticking;
};

}

PeriodicTimer::PeriodicTimer(std::chrono::milliseconds interval, std::function<void()> tick)
    : _schedule(Part<TimerRunner>().Schedule)
    , _timer(std::make_shared<Detail::ScheduledTimer>(
          std::chrono::duration<double>(interval).count(), std::move(tick))) {
    if (interval.count() <= 0)
        throw ArgumentOutOfRangeError("interval");
}

PeriodicTimer::~PeriodicTimer() {
    Stop();
}

bool PeriodicTimer::Start() {
    return _schedule->Add(_timer);
}

void PeriodicTimer::Stop() {
    _schedule->Remove(_timer);
}

}
