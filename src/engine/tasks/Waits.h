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

    // Continues the coroutines whose time or condition has come. Waits that begin meanwhile are checked in
    // the next pass.
    void Pass(long frameNumber);

private:
    friend class Wait;

    struct Entry {
        std::coroutine_handle<> Frame;
        // None, if the waiting coroutine has been destroyed.
        Wait* Waiting;
        long FirstFrame;
        bool HasCondition;
    };

    // Tests the entry's condition. Testing it may end the wait itself, which empties the entry.
    static bool HasCome(const Entry& entry);

    // New waits go to one list while a pass walks the other.
    std::array<std::vector<Entry>, 2> _entries;
    unsigned char _new = 0;
};

enum class WaitPlace : unsigned char { Tasks, Routines, EndOfFrame };

// The lists of the running engine: for the task update, the routines and the end of the frame.
inline std::array<WaitList, 3>* waitLists = nullptr;

// A coroutine's wait for something that only time brings. Lives in the waiting frame, so it allocates
// nothing, and is small, so that thousands of frames stay in the processor's cache.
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
        // Field by field: a whole entry would go through memory once more, which takes longer than all the
        // rest.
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

// A wait for a condition, which a token can end sooner.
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

// What coroutines wait for with co_await. A task goes on in the frame's task update, a routine in the
// routines' turn. Where a token is given, its cancellation ends the wait at the next pass, with
// CancelledError.

// The next frame: never the one in which the wait began.
inline Detail::PlainWait NextFrame() {
    return {Detail::WaitPlace::Tasks, true};
}

inline Detail::ConditionWait NextFrame(CancellationToken token) {
    return {Detail::FrameHasPassed(), std::move(token)};
}

// The next task update, which may still come in this frame.
inline Detail::PlainWait NextUpdate() {
    return {Detail::WaitPlace::Tasks, false};
}

// The end of this frame, after everything has been drawn.
inline Detail::PlainWait EndOfFrame() {
    return {Detail::WaitPlace::EndOfFrame, false};
}

// Seconds of the game's scaled time, and at least one frame.
inline Detail::ConditionWait Delay(double seconds, CancellationToken token = {}) {
    return {Detail::TimeHasPassed(seconds, true), std::move(token)};
}

// Seconds of real time, and at least one frame.
inline Detail::ConditionWait RealDelay(double seconds, CancellationToken token = {}) {
    return {Detail::TimeHasPassed(seconds, false), std::move(token)};
}

// A condition, tested once in each pass and first in the next one, even if it already holds.
inline Detail::ConditionWait WaitUntil(std::function<bool()> condition, CancellationToken token = {}) {
    return {std::move(condition), std::move(token)};
}

inline Detail::ConditionWait WaitWhile(std::function<bool()> condition, CancellationToken token = {}) {
    return {[condition = std::move(condition)] { return !condition(); }, std::move(token)};
}

// The waits as tasks, for AllOf, AnyOf and callers outside coroutines.
Task<> DelayTask(double seconds, CancellationToken token = {});
Task<> RealDelayTask(double seconds, CancellationToken token = {});
Task<> WaitUntilTask(std::function<bool()> condition, CancellationToken token = {});

// Is cancelled after so many seconds of real time: a limit for what may never end.
CancellationToken CancelledAfter(double seconds);

}
