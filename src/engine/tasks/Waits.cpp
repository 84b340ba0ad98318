#include "engine/tasks/Waits.h"

namespace Engine {

namespace Detail {

void WaitList::Pass(long frameNumber) {
    const unsigned char half = _new;
    std::vector<Entry>& walked = _entries[half];
    if (walked.empty())
        return;
    _new = 1 - half;

    // Those that go on waiting move up. By index: a coroutine that is destroyed meanwhile strikes out its
    // entry.
    std::size_t kept = 0;
    for (std::size_t i = 0; i < walked.size(); ++i) {
        const Entry entry = walked[i];
        if (!entry.Waiting)
            continue;
        if (entry.FirstFrame > frameNumber ||
            (entry.HasCondition && !static_cast<ConditionWait*>(entry.Waiting)->HasCome())) {
            entry.Waiting->_index = static_cast<unsigned>(kept);
            walked[kept++] = entry;
            continue;
        }
        entry.Frame.resume();
    }
    walked.resize(kept);
    if (kept == 0)
        return;

    for (const Entry& entry : _entries[_new]) {
        if (!entry.Waiting)
            continue;
        entry.Waiting->_half = half;
        entry.Waiting->_index = static_cast<unsigned>(walked.size());
        walked.push_back(entry);
    }
    _entries[_new].clear();
    _new = half;
}

void Wait::ThrowNotRunning() {
    throw InvalidOperationError("The engine is not running.");
}

bool ConditionWait::HasCome() {
    try {
        return _token.IsCancelled() || _condition();
    } catch (...) {
        _failure = std::current_exception();
        return true;
    }
}

std::function<bool()> FrameHasPassed() {
    return [began = Clock::FrameNumber()] { return Clock::FrameNumber() > began; };
}

std::function<bool()> TimeHasPassed(double seconds, bool isScaled) {
    const auto now = isScaled ? &Clock::Time : &Clock::UnscaledTime;
    return [=, due = now() + seconds, began = Clock::FrameNumber()] {
        return Clock::FrameNumber() > began && now() >= due;
    };
}

}

Task<> DelayTask(double seconds, CancellationToken token) {
    co_await Delay(seconds, token);
}

Task<> RealDelayTask(double seconds, CancellationToken token) {
    co_await RealDelay(seconds, token);
}

Task<> WaitUntilTask(std::function<bool()> condition, CancellationToken token) {
    co_await WaitUntil(std::move(condition), token);
}

}
