#pragma once

#include "engine/tasks/Task.h"
#include "engine/tasks/Waits.h"

namespace Engine {

class Routine;

namespace Detail {

// The state of one routine, shared by its frame, its owner and its handles.
class RunningRoutine {
public:
    explicit RunningRoutine(std::coroutine_handle<> frame)
        : _frame(frame) {}

    bool IsRunning() const { return _frame && !_ended.Task().IsCompleted(); }

    Task<> Ended() const { return _ended.Task(); }

    bool HasFailed() const { return _hasFailed; }

    // Runs the routine up to its first wait, inside this call.
    void Start();

    // Ends the routine. If it is suspended, its frame is destroyed now; if it is running, it ends at its next
    // wait.
    void Stop();

private:
    friend class RoutinePromise;

    std::coroutine_handle<> _frame;
    // Whether the coroutine is suspended, so that its frame may be destroyed.
    bool _isWaiting = true;
    bool _hasFailed = false;
    TaskSource<> _ended;
};

class RoutinePromise;

// Waits until another routine has ended, in whatever way. If isPart is true, the other routine is started
// here, and is stopped together with the waiting one.
class RoutineAwaiter {
public:
    RoutineAwaiter(std::shared_ptr<RunningRoutine> routine, bool isPart)
        : _routine(std::move(routine))
        , _isPart(isPart)
        , _ended(_routine->Ended().operator co_await()) {}

    RoutineAwaiter(const RoutineAwaiter&) = delete;
    RoutineAwaiter& operator=(const RoutineAwaiter&) = delete;

    ~RoutineAwaiter() {
        _ended.StopWaiting();
        if (_isPart)
            _routine->Stop();
    }

    bool await_ready() {
        if (_isPart)
            _routine->Start();
        return !_routine->IsRunning();
    }

    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> frame) {
        _ended.await_suspend(frame);
    }

    void await_resume() const {}

private:
    std::shared_ptr<RunningRoutine> _routine;
    bool _isPart;
    TaskAwaiter<void> _ended;
};

}

// Refers to a routine that was started, and is true until that has ended. An empty handle refers to none.
class RoutineHandle {
public:
    RoutineHandle() = default;

    explicit RoutineHandle(std::shared_ptr<Detail::RunningRoutine> routine)
        : _routine(std::move(routine)) {}

    explicit operator bool() const { return _routine && _routine->IsRunning(); }

    // Whether the routine has ended with a failure.
    bool HasFailed() const { return _routine && _routine->HasFailed(); }

    // Ends the routine; coroutines that wait for it continue.
    void Stop() const {
        if (_routine)
            _routine->Stop();
    }

    // A task that ends when the routine ends, in whatever way.
    Task<> Ended() const { return _routine ? _routine->Ended() : CompletedTask(); }

    Detail::RoutineAwaiter operator co_await() const {
        if (!_routine)
            Detail::ThrowMissingReference();
        return {_routine, false};
    }

private:
    std::shared_ptr<Detail::RunningRoutine> _routine;
};

// Work that extends over several frames, written as a coroutine. It does nothing until a component starts it,
// and ends when it is stopped or when the component's object becomes inactive. It may co_await other routines
// and whatever a task may; its waits for time and frames end in the routines' phase of a frame. A failure is
// logged, unless it is a cancellation, and is not passed on.
class [[nodiscard]] Routine {
public:
    using promise_type = Detail::RoutinePromise;

    Routine() = default;

    // Whether this has a routine that can be started.
    explicit operator bool() const { return _routine && _routine->IsRunning(); }

    // Starts the routine without a component. It runs up to its first wait inside this call.
    RoutineHandle Start() && {
        const auto routine = Take();
        if (routine)
            routine->Start();
        return RoutineHandle(routine);
    }

    Detail::RoutineAwaiter operator co_await() && {
        if (!_routine)
            Detail::ThrowMissingReference();
        return {Take(), true};
    }

    Routine(Routine&&) noexcept = default;

    Routine& operator=(Routine&& other) noexcept {
        std::swap(_routine, other._routine);
        return *this;
    }

    ~Routine() {
        if (_routine)
            _routine->Stop();
    }

    // Hands the routine over, not yet started, to the component that starts and keeps it.
    std::shared_ptr<Detail::RunningRoutine> Take() { return std::exchange(_routine, nullptr); }

private:
    friend class Detail::RoutinePromise;

    explicit Routine(std::shared_ptr<Detail::RunningRoutine> routine)
        : _routine(std::move(routine)) {}

    std::shared_ptr<Detail::RunningRoutine> _routine;
};

namespace Detail {

class RoutinePromise final : public Frame {
public:
    static constexpr bool IsRoutine = true;

    RoutinePromise() { SetHandle(std::coroutine_handle<RoutinePromise>::from_promise(*this)); }

    template <class Object, class... Rest>
        requires std::is_base_of_v<Counted, Object>
    explicit RoutinePromise(Object& object, Rest&...)
        : Frame(object) {
        SetHandle(std::coroutine_handle<RoutinePromise>::from_promise(*this));
    }

    ~RoutinePromise() { _routine->_frame = nullptr; }

    Routine get_return_object() {
        _routine =
            std::make_shared<RunningRoutine>(std::coroutine_handle<RoutinePromise>::from_promise(*this));
        return Routine(_routine);
    }

    std::suspend_always initial_suspend() const noexcept { return {}; }

    struct End {
        bool await_ready() const noexcept { return false; }

        void await_suspend(std::coroutine_handle<RoutinePromise> frame) const noexcept;

        void await_resume() const noexcept {}
    };

    End final_suspend() const noexcept { return {}; }

    void return_void() const {}

    void unhandled_exception() const;

    // Wraps every awaiter of a routine: records whether the coroutine is suspended, and ends a routine that
    // was stopped while it was running.
    template <class Awaiter>
    struct Step {
        Awaiter Inner;
        std::shared_ptr<RunningRoutine> Routine;

        bool IsStopped() const { return Routine->Ended().IsCompleted(); }

        bool await_ready() { return !IsStopped() && Inner.await_ready() && !IsStopped(); }

        void await_suspend(std::coroutine_handle<RoutinePromise> frame) {
            if (IsStopped()) {
                frame.destroy();
                return;
            }
            Routine->_isWaiting = true;
            Inner.await_suspend(frame);
        }

        decltype(auto) await_resume() {
            Routine->_isWaiting = false;
            return Inner.await_resume();
        }
    };

    template <class Awaited>
    auto await_transform(Awaited&& awaited) {
        if constexpr (requires { std::forward<Awaited>(awaited).operator co_await(); })
            return Step<decltype(std::forward<Awaited>(awaited).operator co_await())>{
                std::forward<Awaited>(awaited).operator co_await(), _routine};
        else
            return Step<Awaited&>{awaited, _routine};
    }

private:
    friend void AbandonRoutine(std::coroutine_handle<>);

    std::shared_ptr<RunningRoutine> _routine;
};

}

}

template <class... Parameters>
struct std::coroutine_traits<Engine::Routine, Parameters...>
    : Engine::Detail::CheckedPromise<Engine::Detail::RoutinePromise, Parameters...> {};
