#pragma once

#include "engine/tasks/Frames.h"
#include "engine/tasks/TaskState.h"

#include <vector>

namespace Engine {

template <class T = void>
class Task;

template <class T = void>
class TaskSource;

namespace Detail {

template <class T>
class TaskPromise;

// Implements co_await on a task: waits until the task has ended, then returns its result or throws its
// failure.
template <class T>
class TaskAwaiter final : public Waiter {
public:
    explicit TaskAwaiter(StatePointer<T, false> state)
        : _state(std::move(state)) {}

    bool await_ready() const { return _state->Status() != TaskStatus::Pending; }

    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> frame) {
        _frame = frame;
        _isRoutine = requires { Promise::IsRoutine; };
        _state->Wait(*this);
    }

    T await_resume() {
        _state->MarkObserved();
        if (_state->Failure())
            std::rethrow_exception(_state->Failure());
        if constexpr (std::is_void_v<T>)
            return;
        else if constexpr (std::is_copy_constructible_v<T>)
            return *_state->Value;
        else
            return std::move(*_state->Value);
    }

    // For an owner that is destroyed together with the waiting frame.
    void StopWaiting() { Unlink(); }

private:
    void Continue() override { _frame.resume(); }

    void Abandon() override {
        if (_isRoutine)
            AbandonRoutine(_frame);
        else
            _frame.destroy();
    }

    StatePointer<T, false> _state;
    std::coroutine_handle<> _frame;
    bool _isRoutine = false;
};

}

// Work under way, and its outcome. A coroutine that returns a task runs at once, up to its first wait; one
// that never waits has ended when the call returns. Copies refer to the same work. Destroying a task does not
// stop the work. A failure that is never read is logged; a cancellation is not. Main thread only.
template <class T>
class [[nodiscard]] Task {
public:
    using Result = T;

    // Refers to no work. Waiting for such a task throws MissingReferenceError.
    Task() = default;

    bool IsCompleted() const { return State().Status() != Detail::TaskStatus::Pending; }

    bool HasSucceeded() const { return State().Status() == Detail::TaskStatus::Succeeded; }

    bool HasFailed() const { return State().Status() == Detail::TaskStatus::Failed; }

    bool IsCancelled() const { return State().Status() == Detail::TaskStatus::Cancelled; }

    explicit operator bool() const { return static_cast<bool>(_state); }

    // The failure or cancellation that ended the task, or none. A failure that was read here is not logged.
    std::exception_ptr Failure() const {
        State().MarkObserved();
        return State().Failure();
    }

    // The result of a task that has ended; throws its failure.
    T Get() const {
        if (!IsCompleted())
            throw InvalidOperationError("The task has not ended yet.");
        return Detail::TaskAwaiter<T>(_state).await_resume();
    }

    // Calls the function once the task has ended, however it ended; at once if it already has.
    void Then(std::function<void()> function) const {
        if (IsCompleted())
            Detail::Continuation::Run(function);
        else
            State().Wait(*new Detail::Continuation(std::move(function)));
    }

    // Lets the work go on without a waiter. A failure is logged.
    void Forget() const {}

    // Lets the work go on without a waiter. A failure is not logged.
    void ForgetSilently() const { State().MarkObserved(); }

    Detail::TaskAwaiter<T> operator co_await() const {
        State();
        return Detail::TaskAwaiter<T>(_state);
    }

    // Whether both refer to the same work.
    friend bool operator==(const Task& a, const Task& b) { return a._state.Get() == b._state.Get(); }

private:
    friend class TaskSource<T>;
    friend class Detail::TaskPromise<T>;

    explicit Task(Detail::TaskState<T>* state)
        : _state(state) {}

    Detail::TaskState<T>& State() const {
        if (!_state)
            Detail::ThrowMissingReference();
        return *_state.Get();
    }

    Detail::StatePointer<T, false> _state;
};

// Ends a task from any thread; the first outcome counts. Copies end the same task. If the main thread ends
// it, the coroutines that wait for it continue inside the call; if another thread does, they continue through
// the main thread's queue. The owner of a source must complete or cancel it before its own destruction: a
// task whose last source has gone never ends, and the coroutines that wait for it are destroyed.
template <class T>
class TaskSource {
public:
    TaskSource() = default;

    Engine::Task<T> Task() const { return Engine::Task<T>(_state.Get()); }

    template <class... Value>
    bool TrySetResult(Value&&... value) const {
        if (!_state->Claim())
            return false;
        if constexpr (!std::is_void_v<T>)
            _state->Value.emplace(std::forward<Value>(value)...);
        _state->Finish();
        return true;
    }

    bool TrySetFailure(std::exception_ptr failure) const {
        if (!_state->Claim())
            return false;
        _state->StoreFailure(std::move(failure));
        _state->Finish();
        return true;
    }

    template <class E>
        requires std::is_base_of_v<std::exception, E>
    bool TrySetFailure(const E& failure) const {
        return TrySetFailure(std::make_exception_ptr(failure));
    }

    bool TrySetCancelled() const { return TrySetFailure(CancelledError()); }

    // Ends this task as the other one ends.
    void Follow(const Engine::Task<T>& other) const;

private:
    Detail::StatePointer<T, true> _state = Detail::StatePointer<T, true>::New();
};

namespace Detail {

// Ends the coroutine: first its frame is destroyed, then the coroutines that wait for it continue.
template <class T>
struct FinalAwaiter {
    bool await_ready() const noexcept { return false; }

    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> frame) const noexcept {
        const StatePointer<T, true> state = frame.promise().TakeState();
        frame.destroy();
        state->Finish();
    }

    void await_resume() const noexcept {}
};

template <class T>
class TaskPromiseBase : public Frame {
public:
    using Frame::Frame;

    std::suspend_never initial_suspend() const noexcept { return {}; }

    FinalAwaiter<T> final_suspend() const noexcept { return {}; }

    void unhandled_exception() {
        _state->Claim();
        _state->StoreFailure(std::current_exception());
    }

    StatePointer<T, true> TakeState() { return std::move(_state); }

protected:
    StatePointer<T, true> _state = StatePointer<T, true>::New();
};

template <class T>
class TaskPromise final : public TaskPromiseBase<T> {
public:
    TaskPromise() { this->SetHandle(std::coroutine_handle<TaskPromise>::from_promise(*this)); }

    template <class Object, class... Rest>
        requires std::is_base_of_v<Counted, Object>
    explicit TaskPromise(Object& object, Rest&...)
        : TaskPromiseBase<T>(object) {
        this->SetHandle(std::coroutine_handle<TaskPromise>::from_promise(*this));
    }

    Task<T> get_return_object() { return Task<T>(this->_state.Get()); }

    template <class Value = T>
        requires std::is_convertible_v<Value&&, T>
    void return_value(Value&& value) {
        this->_state->Claim();
        this->_state->Value.emplace(std::forward<Value>(value));
    }
};

template <>
class TaskPromise<void> final : public TaskPromiseBase<void> {
public:
    TaskPromise() { SetHandle(std::coroutine_handle<TaskPromise>::from_promise(*this)); }

    template <class Object, class... Rest>
        requires std::is_base_of_v<Counted, Object>
    explicit TaskPromise(Object& object, Rest&...)
        : TaskPromiseBase<void>(object) {
        SetHandle(std::coroutine_handle<TaskPromise>::from_promise(*this));
    }

    Task<void> get_return_object() { return Task<void>(_state.Get()); }

    void return_void() { _state->Claim(); }
};

}

template <class T>
void TaskSource<T>::Follow(const Engine::Task<T>& other) const {
    other.Then([source = *this, other] {
        // If this task has already ended, the failure is not passed on: it stays unobserved, and is logged.
        if (const std::exception_ptr failure = other.State().Failure()) {
            if (source.TrySetFailure(failure))
                other.State().MarkObserved();
        } else if constexpr (std::is_void_v<T>) {
            source.TrySetResult();
        } else {
            source.TrySetResult(other.Get());
        }
    });
}

// A task that has already ended.
inline Task<> CompletedTask() {
    const TaskSource<> source;
    source.TrySetResult();
    return source.Task();
}

template <class T>
Task<std::decay_t<T>> CompletedTask(T&& value) {
    const TaskSource<std::decay_t<T>> source;
    source.TrySetResult(std::forward<T>(value));
    return source.Task();
}

// Ends when all tasks have ended. Fails as soon as one of them fails, while the others go on.
template <class T>
Task<> AllEnded(std::vector<Task<T>> tasks) {
    if (tasks.empty())
        return CompletedTask();
    const TaskSource<> done;
    const auto left = std::make_shared<std::size_t>(tasks.size());
    for (const Task<T>& task : tasks) {
        task.Then([task, done, left] {
            if (const std::exception_ptr failure = task.Failure())
                done.TrySetFailure(failure);
            else if (--*left == 0)
                done.TrySetResult();
        });
    }
    return done.Task();
}

inline Task<> AllOf(std::vector<Task<>> tasks) {
    return AllEnded(std::move(tasks));
}

// Ends like AllEnded, and gives the results in the order of the tasks.
template <class T>
    requires(!std::is_void_v<T>)
Task<std::vector<T>> AllOf(std::vector<Task<T>> tasks) {
    co_await AllEnded(tasks);
    std::vector<T> results;
    for (const Task<T>& task : tasks)
        results.push_back(task.Get());
    co_return results;
}

}

template <class T, class... Parameters>
struct std::coroutine_traits<Engine::Task<T>, Parameters...>
    : Engine::Detail::CheckedPromise<Engine::Detail::TaskPromise<T>, Parameters...> {};
