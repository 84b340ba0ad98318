/*
 * Starts, stops and ends routines through the state that the frame, owner and handles share. A
 * suspended frame is destroyed before the ended task completes, so waiters that continue inside
 * that call find it gone.
 */
#include "engine/tasks/Routine.h"

#include "engine/core/Log.h"

namespace Engine::Detail {

void RunningRoutine::Start() {
    if (!_frame || !_isWaiting)
        return;
    _isWaiting = false;
    _frame.resume();
}

void RunningRoutine::Stop() {
    if (!IsRunning())
        return;
    // Destroying the frame may release the last reference to this object, so the source is copied
    // first.
    const TaskSource<> ended = _ended;
    if (_isWaiting)
        std::exchange(_frame, nullptr).destroy();
    ended.TrySetResult();
}

void AbandonRoutine(std::coroutine_handle<> frame) {
    // This resumes the coroutines that wait for the routine, and meanwhile the frame with this promise may be
    // destroyed.
    const auto& promise = std::coroutine_handle<RoutinePromise>::from_address(frame.address()).promise();
    const std::shared_ptr<RunningRoutine> routine = promise._routine;
    routine->Stop();
}

void RoutinePromise::End::await_suspend(std::coroutine_handle<RoutinePromise> frame) const noexcept {
    const TaskSource<> ended = frame.promise()._routine->_ended;
    frame.destroy();
    ended.TrySetResult();
}

void RoutinePromise::unhandled_exception() const {
    // The failure goes no further: the final suspend still completes the ended task with a plain
    // result.
    _routine->_hasFailed = true;
    try {
        throw;
    } catch (const CancelledError&) {
    } catch (...) {
        Log::Exception(std::current_exception());
    }
}

}
