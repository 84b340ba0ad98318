#pragma once

#include "engine/core/FrameClock.h"
#include "engine/tasks/Cancellation.h"
#include "engine/tasks/Task.h"

#include <array>
#include <functional>

namespace Engine {

namespace Detail {

class Wait;

// The waits that one phase of the frame checks, in the order in which they began. It is made for thousands of
// coroutines that wait for the next frame: beginning such a wait is a few stores, and ending it one call.
class WaitList {
public:
    WaitList() = default;
    WaitList(const WaitList&) = delete;
    WaitList& operator=(const WaitList&) = delete;

    // Resumes the coroutines whose wait has ended. Waits that begin during this pass are checked in the next
    // one.
    void ContinueDue(long frameNumber);

private:
    friend class Wait;

    struct Entry {
        std::coroutine_handle<> Frame;
        // Null if the waiting coroutine has been destroyed.
        Wait* Waiting;
        long FirstFrame;
        bool HasCondition;
    };

    // Tests the condition of a wait. The test itself may destroy the waiting coroutine, which sets Waiting to
    // null.
    static bool IsDue(const Entry& entry);

    // New waits go to the list with the index _new, while a pass walks the other list.
    std::array<std::vector<Entry>, 2> _entries;
    unsigned char _new = 0;
};

enum class WaitPlace : unsigned char { Tasks, Routines, EndOfFrame };

// The lists of the running engine: for the task update, the routines and the end of the frame.
inline std::array<WaitList, 3>* waitLists = nullptr;

// A coroutine's wait for a frame, a time or a condition. It lives in the waiting frame, so it allocates
// nothing, and it is small, so that thousands of frames fit into the processor's cache.
class Wait {
public:
    Wait(const Wait&) = delete;
    Wait& operator=(const Wait&) = delete;

    bool await_ready() const { return false; }

    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> frame) {
        if constexpr (requires { Promise::IsRoutine; }) {
            if (_place == WaitPlace::Tasks)
                _place = WaitPlace::Routines;
        }
        Begin(frame);
    }

    void await_resume() { _isListed = false; }

protected:
    enum class Ends : unsigned char { AtNextPass, InLaterFrame, OnCondition };

    Wait(WaitPlace place, Ends ends)
        : _place(place)
        , _ends(ends) {}

    ~Wait() {
        if (_isListed)
            EntryOf().Waiting = nullptr;
    }

private:
    friend class WaitList;

    WaitList& List() const { return (*waitLists)[static_cast<std::size_t>(_place)]; }

    WaitList::Entry& EntryOf() const { return List()._entries[_half][_index]; }

    [[noreturn]] static void ThrowNotRunning();

    void Begin(std::coroutine_handle<> frame) {
        if (!waitLists)
            ThrowNotRunning();
        WaitList& list = List();
        _half = list._new;
        _index = static_cast<unsigned>(list._entries[_half].size());
        // The fields are set one by one: copying a whole entry would take longer than all the rest.
        WaitList::Entry& entry = list._entries[_half].emplace_back();
        entry.Frame = frame;
        entry.Waiting = this;
        entry.FirstFrame = _ends == Ends::InLaterFrame ? theClock.FrameNumber + 1 : 0;
        entry.HasCondition = _ends == Ends::OnCondition;
        _isListed = true;
    }

    unsigned _index = 0;
    unsigned char _half = 0;
    bool _isListed = false;
    WaitPlace _place;
    Ends _ends;
};

class PlainWait final : public Wait {
public:
    PlainWait(WaitPlace place, bool isNextFrame)
        : Wait(place, isNextFrame ? Ends::InLaterFrame : Ends::AtNextPass) {}
};

// A wait for a condition. A token can end it earlier.
class ConditionWait final : public Wait {
public:
    ConditionWait(
        std::function<bool()> condition, CancellationToken token, WaitPlace place = WaitPlace::Tasks)
        : Wait(place, Ends::OnCondition)
        , _condition(std::move(condition))
        , _token(std::move(token)) {}

    bool await_ready() const { return _token.IsCancelled(); }

    void await_resume() {
        Wait::await_resume();
        if (_failure)
            std::rethrow_exception(_failure);
        _token.ThrowIfCancelled();
    }

private:
    friend class WaitList;

    std::function<bool()> _condition;
    CancellationToken _token;
    std::exception_ptr _failure;
};

std::function<bool()> FrameHasPassed();
std::function<bool()> TimeHasPassed(double seconds, bool isScaled);

}

// The functions below return what coroutines wait for with co_await. Tasks continue in the task update of a
// frame, routines in the routines' phase. If the token is cancelled, the wait throws CancelledError: at the
// next update, or at once if it was cancelled before.

// Waits for the next frame, never for the one in which the wait began.
inline Detail::PlainWait NextFrame() {
    return {Detail::WaitPlace::Tasks, true};
}

inline Detail::ConditionWait NextFrame(CancellationToken token) {
    return {Detail::FrameHasPassed(), std::move(token)};
}

// Waits for the next task update, which may still come in this frame.
inline Detail::PlainWait NextUpdate() {
    return {Detail::WaitPlace::Tasks, false};
}

// Waits for the end of this frame, after everything has been drawn.
inline Detail::PlainWait EndOfFrame() {
    return {Detail::WaitPlace::EndOfFrame, false};
}

// Waits for this many seconds of scaled time, and at least for the next frame.
inline Detail::ConditionWait Delay(double seconds, CancellationToken token = {}) {
    return {Detail::TimeHasPassed(seconds, true), std::move(token)};
}

// Waits for this many seconds of unscaled time, and at least for the next frame.
inline Detail::ConditionWait RealDelay(double seconds, CancellationToken token = {}) {
    return {Detail::TimeHasPassed(seconds, false), std::move(token)};
}

// Waits for a condition. It is tested once in each update, and for the first time in the next one.
inline Detail::ConditionWait WaitUntil(std::function<bool()> condition, CancellationToken token = {}) {
    return {std::move(condition), std::move(token)};
}

inline Detail::ConditionWait WaitWhile(std::function<bool()> condition, CancellationToken token = {}) {
    return {[condition = std::move(condition)] { return !condition(); }, std::move(token)};
}

// Delay as a task, for AllOf and for callers outside coroutines.
Task<> DelayTask(double seconds, CancellationToken token = {});
// WaitUntil as a task.
Task<> WaitUntilTask(std::function<bool()> condition, CancellationToken token = {});

// A token that is cancelled after this many seconds of unscaled time, as a time limit.
CancellationToken CancelledAfter(double seconds);

}
