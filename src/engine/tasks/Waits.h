#pragma once

#include "engine/tasks/Cancellation.h"
#include "engine/tasks/Task.h"

#include <functional>

namespace Engine {

namespace Detail {

class Wait;

// The waits that one place in the frame looks at, in order of their beginning.
class WaitList {
public:
    WaitList() = default;
    WaitList(const WaitList&) = delete;
    WaitList& operator=(const WaitList&) = delete;

    // Continues whoever waits for what has come. Waits that begin meanwhile are looked at in the next pass.
    void Pass();

private:
    friend class Wait;

    Wait* _first = nullptr;
    Wait* _last = nullptr;
    // The wait that the running pass looks at next, and the last one that it looks at.
    Wait* _next = nullptr;
    Wait* _end = nullptr;
};

enum class WaitPlace { Tasks, Routines, EndOfFrame };

// The list for a place in the running engine's frame.
WaitList& WaitsAt(WaitPlace place);

// A coroutine's wait for something that only time brings. Lives in the waiting frame, so it allocates
// nothing.
class Wait {
public:
    Wait(const Wait&) = delete;
    Wait& operator=(const Wait&) = delete;

    bool await_ready() const { return _token.IsCancelled(); }

    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> frame) {
        _frame = frame;
        if constexpr (requires { Promise::IsRoutine; })
            Begin(_place == WaitPlace::EndOfFrame ? _place : WaitPlace::Routines);
        else
            Begin(_place);
    }

    void await_resume() const {
        if (_failure)
            std::rethrow_exception(_failure);
        _token.ThrowIfCancelled();
    }

protected:
    Wait(WaitPlace place, CancellationToken token)
        : _place(place)
        , _token(std::move(token)) {}

    ~Wait() { Unlink(); }

    // Called when the wait begins, and then in each pass until it has come.
    virtual void Start() {}

    virtual bool HasCome() = 0;

private:
    friend class WaitList;

    void Begin(WaitPlace place);
    void Unlink();

    WaitPlace _place;
    CancellationToken _token;
    std::coroutine_handle<> _frame;
    std::exception_ptr _failure;
    WaitList* _list = nullptr;
    Wait* _previous = nullptr;
    Wait* _nextInList = nullptr;
};

class NextFrameWait final : public Wait {
public:
    explicit NextFrameWait(CancellationToken token)
        : Wait(WaitPlace::Tasks, std::move(token)) {}

private:
    void Start() override;
    bool HasCome() override;

    long _began = 0;
};

class NextPassWait final : public Wait {
public:
    NextPassWait(WaitPlace place, CancellationToken token)
        : Wait(place, std::move(token)) {}

private:
    bool HasCome() override { return true; }
};

class DelayWait final : public Wait {
public:
    DelayWait(double seconds, bool isScaled, CancellationToken token)
        : Wait(WaitPlace::Tasks, std::move(token))
        , _seconds(seconds)
        , _isScaled(isScaled) {}

private:
    void Start() override;
    bool HasCome() override;

    double _seconds;
    double _due = 0;
    long _began = 0;
    bool _isScaled;
};

class ConditionWait final : public Wait {
public:
    ConditionWait(std::function<bool()> condition, CancellationToken token)
        : Wait(WaitPlace::Tasks, std::move(token))
        , _condition(std::move(condition)) {}

private:
    bool HasCome() override { return _condition(); }

    std::function<bool()> _condition;
};

}

// What coroutines wait for with co_await. A task goes on in the frame's task update, a routine in the
// routines' turn. Where a token is given, its cancellation ends the wait at the next pass, with
// CancelledError.

// The next frame: never the one in which the wait began.
inline Detail::NextFrameWait NextFrame(CancellationToken token = {}) {
    return Detail::NextFrameWait(std::move(token));
}

// The next task update, which may still come in this frame.
inline Detail::NextPassWait NextUpdate(CancellationToken token = {}) {
    return {Detail::WaitPlace::Tasks, std::move(token)};
}

// The end of this frame, after everything has been drawn.
inline Detail::NextPassWait EndOfFrame(CancellationToken token = {}) {
    return {Detail::WaitPlace::EndOfFrame, std::move(token)};
}

// Seconds of the game's scaled time, and at least one frame.
inline Detail::DelayWait Delay(double seconds, CancellationToken token = {}) {
    return {seconds, true, std::move(token)};
}

// Seconds of real time, and at least one frame.
inline Detail::DelayWait RealDelay(double seconds, CancellationToken token = {}) {
    return {seconds, false, std::move(token)};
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
