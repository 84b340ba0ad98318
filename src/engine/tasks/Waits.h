#pragma once

#include "engine/core/Clock.h"
#include "engine/tasks/Cancellation.h"
#include "engine/tasks/Task.h"

#include <array>
#include <functional>

namespace Engine {

namespace Detail {

class Wait;

// The waits that one place in the frame looks at, in order of their beginning. It is made for thousands that
// wait for the next frame: beginning such a wait is a few stores, and ending it one call.
class WaitList {
public:
    WaitList() = default;
    WaitList(const WaitList&) = delete;
    WaitList& operator=(const WaitList&) = delete;

    // Continues whoever waits for what has come. Waits that begin meanwhile are looked at in the next pass.
    void Pass(long frameNumber);

private:
    friend class Wait;

    struct Entry {
        // None, if the waiting coroutine has been destroyed.
        Wait* Waiting;
        long FirstFrame;
    };

    using Entries = std::vector<Entry>;

    // New waits go to the one while a pass walks the other.
    std::array<Entries, 2> _entries;
    Entries* _new = &_entries[0];
};

enum class WaitPlace { Tasks, Routines, EndOfFrame };

// What the running engine's frame has at each place.
inline std::array<WaitList, 3>* waitLists = nullptr;

// A coroutine's wait for something that only time brings. Lives in the waiting frame, so it allocates
// nothing.
class Wait {
public:
    Wait(const Wait&) = delete;
    Wait& operator=(const Wait&) = delete;

    bool await_ready() const { return false; }

    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> frame) {
        _frame = frame;
        constexpr bool isRoutine = requires { Promise::IsRoutine; };
        Begin(isRoutine && _place == WaitPlace::Tasks ? WaitPlace::Routines : _place);
    }

    void await_resume() const {}

protected:
    enum class Ends : bool { AtNextPass, InLaterFrame };

    Wait(WaitPlace place, Ends ends, bool hasCondition = false)
        : _place(place)
        , _ends(ends)
        , _hasCondition(hasCondition) {}

    ~Wait() {
        if (_home)
            (*_home)[_index].Waiting = nullptr;
    }

    // Called in each pass, if the wait has a condition.
    virtual bool HasCome() { return true; }

private:
    friend class WaitList;

    void Begin(WaitPlace place) {
        if (!waitLists)
            throw InvalidOperationError("The engine is not running.");
        _home = (*waitLists)[static_cast<std::size_t>(place)]._new;
        _index = _home->size();
        _home->push_back({this, _ends == Ends::InLaterFrame ? Clock::FrameNumber() + 1 : 0});
    }

    std::coroutine_handle<> _frame;
    WaitList::Entries* _home = nullptr;
    std::size_t _index = 0;
    WaitPlace _place;
    Ends _ends;
    bool _hasCondition;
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
        : Wait(place, Ends::AtNextPass, true)
        , _condition(std::move(condition))
        , _token(std::move(token)) {}

    bool await_ready() const { return _token.IsCancelled(); }

    void await_resume() const {
        if (_failure)
            std::rethrow_exception(_failure);
        _token.ThrowIfCancelled();
    }

private:
    bool HasCome() override;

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

}
