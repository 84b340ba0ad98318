#pragma once

#include "engine/core/Callback.h"

#include <atomic>
#include <coroutine>
#include <exception>
#include <functional>
#include <optional>

namespace Engine::Detail {

class TaskStateBase;

// Waits for a task: a suspended coroutine or a continuation. A waiter leaves the task's list when it is
// destroyed.
class Waiter {
public:
    Waiter() = default;
    Waiter(const Waiter&) = delete;
    Waiter& operator=(const Waiter&) = delete;

protected:
    virtual ~Waiter() { Unlink(); }

    // Called when the task has ended.
    virtual void Continue() = 0;
    // Called when nothing can end the task any more.
    virtual void Abandon() = 0;
    void Unlink();

private:
    friend class TaskStateBase;

    TaskStateBase* _task = nullptr;
    Waiter* _previous = nullptr;
    Waiter* _next = nullptr;
};

// Ends a routine that waits for a task that nothing can end any more.
void AbandonRoutine(std::coroutine_handle<> frame);

enum class TaskStatus { Pending, Succeeded, Failed, Cancelled };

// The state that a task shares with its completers: the running coroutine or the copies of a source, which
// can still end it. It counts both references, which keep its memory, and completers. Once the last completer
// has gone, the waiting coroutines are destroyed, not resumed.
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

    // Returns whether the caller is the first to end the task. If so, the caller must store the outcome and
    // call Finish.
    bool Claim() { return !_claimed.exchange(true, std::memory_order_acq_rel); }

    void StoreFailure(std::exception_ptr failure) { _failure = std::move(failure); }

    // Sets the status and continues the waiters in order: inside this call on the main thread, otherwise
    // through its queue.
    void Finish();

    // Adds a waiter until the task ends. If there is no completer left, the waiter is abandoned at the end of
    // the frame.
    void Wait(Waiter& waiter);

    void MarkObserved() { _isObserved = true; }

protected:
    TaskStateBase() = default;
    virtual ~TaskStateBase();

private:
    friend class Waiter;

    // Destroys the coroutines that still wait, inside this call.
    void AbandonWaiters();
    // Destroys the coroutines that still wait when the frame ends.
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

// A counted pointer to a task's state. With IsCompleter it is also counted as a completer.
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

// Calls a function once the task has ended, and then deletes itself.
class Continuation final : public Waiter {
public:
    explicit Continuation(std::function<void()> function)
        : _function(std::move(function)) {}

    // Calls the function and logs its failure.
    static void Run(const std::function<void()>& function);

private:
    void Continue() override;

    void Abandon() override { delete this; }

    std::function<void()> _function;
};

}
