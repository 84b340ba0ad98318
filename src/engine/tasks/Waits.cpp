#include "engine/tasks/Waits.h"

namespace Engine {

namespace Detail {

void WaitList::Pass(long frameNumber) {
    Entries& walked = *_new;
    if (walked.empty())
        return;
    Entries& begun = &walked == &_entries[0] ? _entries[1] : _entries[0];
    _new = &begun;

    // Those that go on waiting move up. By index: a coroutine that is destroyed meanwhile strikes out its
    // entry.
    std::size_t kept = 0;
    for (std::size_t i = 0; i < walked.size(); ++i) {
        Wait* const wait = walked[i].Waiting;
        if (!wait)
            continue;
        if (walked[i].FirstFrame > frameNumber || (wait->_hasCondition && !wait->HasCome())) {
            wait->_index = kept;
            walked[kept++] = walked[i];
            continue;
        }
        wait->_home = nullptr;
        wait->_frame.resume();
    }
    walked.resize(kept);
    if (kept == 0)
        return;

    for (const Entry& entry : begun) {
        if (!entry.Waiting)
            continue;
        entry.Waiting->_home = &walked;
        entry.Waiting->_index = walked.size();
        walked.push_back(entry);
    }
    begun.clear();
    _new = &walked;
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
