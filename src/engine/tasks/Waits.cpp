/*
 * Checks the waits of a frame phase and builds the conditions for frame and time waits. A pass
 * walks one of two lists while new waits enter the other, then joins them in order if waits are
 * left over. A wait and its entry refer to each other, so moving an entry must update its wait.
 */
#include "engine/tasks/Waits.h"

namespace Engine {

namespace Detail {

void WaitList::ContinueDue(long frameNumber) {
    const unsigned char half = _new;
    std::vector<Entry>& walked = _entries[half];
    if (walked.empty())
        return;
    _new = 1 - half;

    // Entries that go on waiting move up. A coroutine that is destroyed meanwhile finds its entry by the
    // index and clears it.
    std::size_t kept = 0;
    for (std::size_t i = 0; i < walked.size(); ++i) {
        const Entry entry = walked[i];
        if (!entry.Waiting)
            continue;
        if (entry.FirstFrame > frameNumber || (entry.HasCondition && !IsDue(walked[i]))) {
            if (!walked[i].Waiting)
                continue;
            // If only the second of three entries is due, the third moves from index 2 to 1.
            // Without the new index, its wait's destructor would clear the wrong entry.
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

bool WaitList::IsDue(const Entry& entry) {
    auto& wait = *static_cast<ConditionWait*>(entry.Waiting);
    // A condition may destroy the coroutine that waits for it. It is moved out of the wait, so that it
    // survives its own call.
    std::function<bool()> condition = std::move(wait._condition);
    std::exception_ptr failure;
    // Stays true if the condition throws, so that the coroutine resumes and receives the failure.
    bool hasCome = true;
    try {
        hasCome = wait._token.IsCancelled() || condition();
    } catch (...) {
        failure = std::current_exception();
    }
    // If the coroutine was destroyed, the wait is gone too and only the entry may be read. The
    // entry stays in place, as new waits go to the other list.
    if (!entry.Waiting)
        return false;
    wait._condition = std::move(condition);
    wait._failure = failure;
    return hasCome;
}

void Wait::ThrowNotRunning() {
    throw InvalidOperationError("The engine is not running.");
}

std::function<bool()> FrameHasPassed() {
    return [began = Clock::FrameNumber()] { return Clock::FrameNumber() > began; };
}

std::function<bool()> TimeHasPassed(double seconds, bool isScaled) {
    const auto now = isScaled ? &Clock::Time : &Clock::UnscaledTime;
    // A delay of 2 seconds begun at time 10 in frame 5 is due from time 12, but not before frame
    // 6.
    return [=, due = now() + seconds, began = Clock::FrameNumber()] {
        return Clock::FrameNumber() > began && now() >= due;
    };
}

}

namespace {

Task<> CancelLater(CancellationSource source, double seconds) {
    co_await RealDelay(seconds);
    source.Cancel();
}

}

Task<> DelayTask(double seconds, CancellationToken token) {
    co_await Delay(seconds, token);
}

Task<> WaitUntilTask(std::function<bool()> condition, CancellationToken token) {
    co_await WaitUntil(std::move(condition), token);
}

CancellationToken CancelledAfter(double seconds) {
    const CancellationSource source;
    // The coroutine's frame keeps a copy of the source until the time is up.
    CancelLater(source, seconds).Forget();
    return source.Token();
}

}
