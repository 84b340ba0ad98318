/*
 * Ends tasks: a claimed outcome becomes the status on the main thread, and the listed waiters
 * continue in order. If the last completer goes without a claim, they are abandoned instead, after
 * the frame. Both loops unlink a waiter before calling it, since the call may delete it.
 */
#include "engine/tasks/TaskState.h"

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"

namespace Engine::Detail {

void Waiter::Unlink() {
    if (!_task)
        return;
    (_previous ? _previous->_next : _task->_first) = _next;
    (_next ? _next->_previous : _task->_last) = _previous;
    _task = nullptr;
    _previous = _next = nullptr;
}

TaskStateBase::~TaskStateBase() {
    if (_status == TaskStatus::Failed && !_isObserved)
        Log::Exception(_failure);
}

void TaskStateBase::RemoveReference() {
    if (_references.fetch_sub(1, std::memory_order_acq_rel) == 1)
        delete this;
}

void TaskStateBase::RemoveCompleter() {
    // After a claim the outcome is on its way through Finish, so the waiters must stay.
    if (_completers.fetch_sub(1, std::memory_order_acq_rel) != 1 || _claimed)
        return;
    AbandonAfterFrame();
}

void TaskStateBase::AbandonAfterFrame() {
    // Do not destroy them inside this call: the waiting frames may hold the last reference to the caller's
    // own object.
    AddReference();
    RunAfterFrame([this] {
        AbandonWaiters();
        RemoveReference();
    });
}

void TaskStateBase::Finish() {
    if (!IsMainThread()) {
        AddReference();
        const bool isPosted = PostToMainThread([this] {
            Finish();
            RemoveReference();
        });
        // The posted function will not run, so its reference is given back here.
        if (!isPosted)
            RemoveReference();
        return;
    }
    _status = TaskStatus::Succeeded;
    if (_failure) {
        _status = TaskStatus::Failed;
        try {
            std::rethrow_exception(_failure);
        } catch (const CancelledError&) {
            _status = TaskStatus::Cancelled;
        } catch (...) {
        }
    }
    // A waiter may drop the last reference to this state during the loop. It may also remove other
    // waiters, so the head is read anew each time.
    AddReference();
    while (Waiter* waiter = _first) {
        waiter->Unlink();
        waiter->Continue();
    }
    RemoveReference();
}

void TaskStateBase::Wait(Waiter& waiter) {
    waiter._task = this;
    waiter._previous = _last;
    (_last ? _last->_next : _first) = &waiter;
    _last = &waiter;
    // No completer is left whose departure would trigger this, so a late waiter does.
    if (_completers == 0 && !_claimed)
        AbandonAfterFrame();
}

void TaskStateBase::AbandonWaiters() {
    AddReference();
    while (Waiter* waiter = _first) {
        waiter->Unlink();
        waiter->Abandon();
    }
    RemoveReference();
}

void Continuation::Run(const std::function<void()>& function) {
    Log::Guard(function);
}

void Continuation::Continue() {
    const std::unique_ptr<Continuation> self(this);
    Run(_function);
}

}
