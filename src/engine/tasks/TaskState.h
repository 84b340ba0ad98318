#pragma once

#include "engine/core/Callback.h"

#include <atomic>
#include <coroutine>
#include <exception>
#include <functional>
#include <optional>

namespace Engine::Detail {

class TaskStateBase;

// What waits for a task: a suspended coroutine or a continuation. Leaves the task's list when destroyed.
class Waiter {
public:
    Waiter() = default;
    Waiter(const Waiter&) = delete;
    Waiter& operator=(const Waiter&) = delete;

protected:
    virtual ~Waiter() { Unlink(); }

    // The task has ended.
    virtual void Continue() = 0;
    // Nobody can end the task any more.
    virtual void Abandon() = 0;
    void Unlink();

private:
    friend class TaskStateBase;

    TaskStateBase* _task = nullptr;
    Waiter* _previous = nullptr;
    Waiter* _next = nullptr;
};

// Ends a routine that waits for a task that nobody can end any more.
void AbandonRoutine(std::coroutine_handle<> frame);

enum class TaskStatus { Pending, Succeeded, Failed, Cancelled };

// What a task and those who can end it share. It has two counts: references keep its memory; completers are
// those who can still end it, the running coroutine or copies of a source. Once the last completer has gone,
// the waiting coroutines are destroyed, not resumed.
class TaskStateBase {
public:
    TaskStateBase(const TaskStateBase&) = delete;
    TaskStateBase& operator=(const TaskStateBase&) = delete;

    void AddReference() { _references.fetch_add(1, std::memory_order_relaxed); }

    void RemoveReference();

    void AddCompleter() { _completers.fetch_add(1, std::memory_order_relaxed); }

    void RemoveCompleter();

    TaskStatus Status() const { return _status; }

    const std::exception_ptr& Failure() const { return _failure; }

    // Whether the caller is the first who ends the task; he must then store the outcome and call Finish.
    bool Claim() { return !_claimed.exchange(true, std::memory_order_acq_rel); }

    void StoreFailure(std::exception_ptr failure) { _failure = std::move(failure); }

    // Settles the task and continues its waiters in order: inside the call on the main thread, else by the
    // queue.
    void Finish();

    // Lists the waiter until the task ends. If nobody can end it any more, the waiter goes with the frame.
    void Wait(Waiter& waiter);

    void MarkObserved() { _isObserved = true; }

protected:
    TaskStateBase() = default;
    virtual ~TaskStateBase();

private:
    friend class Waiter;

    // Destroys the coroutines that still wait: now, or when the frame ends.
    void AbandonWaiters();
    void AbandonAfterFrame();

    std::atomic<int> _references = 1;
    std::atomic<int> _completers = 1;
    std::atomic<bool> _claimed = false;
    std::atomic<bool> _isObserved = false;
    TaskStatus _status = TaskStatus::Pending;
    std::exception_ptr _failure;
    Waiter* _first = nullptr;
    Waiter* _last = nullptr;
};

template <class T>
class TaskState final : public TaskStateBase {
public:
    std::optional<T> Value;
};

template <>
class TaskState<void> final : public TaskStateBase {};

// A counted pointer to a task's state; as a completer it also counts as one who can end the task.
template <class T, bool IsCompleter>
class StatePointer {
public:
    StatePointer() = default;

    explicit StatePointer(TaskState<T>* state)
        : _state(state) {
        Add();
    }

    StatePointer(const StatePointer& other)
        : StatePointer(other._state) {}

    StatePointer(StatePointer&& other) noexcept
        : _state(std::exchange(other._state, nullptr)) {}

    ~StatePointer() {
        if (!_state)
            return;
        if constexpr (IsCompleter)
            _state->RemoveCompleter();
        _state->RemoveReference();
    }

    StatePointer& operator=(StatePointer other) noexcept {
        std::swap(_state, other._state);
        return *this;
    }

    // A new state with this as its only reference and completer.
    static StatePointer New()
        requires IsCompleter
    {
        StatePointer result;
        result._state = new TaskState<T>;
        return result;
    }

    TaskState<T>* Get() const { return _state; }

    TaskState<T>* operator->() const { return _state; }

    explicit operator bool() const { return _state != nullptr; }

private:
    void Add() {
        if (!_state)
            return;
        _state->AddReference();
        if constexpr (IsCompleter)
            _state->AddCompleter();
    }

    TaskState<T>* _state = nullptr;
};

// Calls a function once the task has ended. Deletes itself.
class Continuation final : public Waiter {
public:
    explicit Continuation(std::function<void()> function)
        : _function(std::move(function)) {}

    // Calls the function; a failure of it is logged.
    static void Run(const std::function<void()>& function);

private:
    void Continue() override;

    void Abandon() override { delete this; }

    std::function<void()> _function;
};

}
