/*
 * Posts functions to the main thread's queue, with or without a task that reports the outcome. The
 * token is tested when the queue reaches the function, so a cancellation after the call still
 * stops it.
 */
#include "foundation/threading/MainThreadRunner.h"

#include "engine/core/MainThread.h"

using namespace Engine;

Task<> MainThreadRunner::RunTask(std::function<void()> action, CancellationToken cancellationToken) {
    const TaskSource<> run;
    run.Task().ForgetSilently();
    PostToMainThread([run, action = std::move(action), token = std::move(cancellationToken)] {
        try {
            token.ThrowIfCancelled();
            action();
        } catch (...) {
            // A cancellation takes this path too, since ThrowIfCancelled throws.
            run.TrySetFailure(std::current_exception());
            return;
        }
        run.TrySetResult();
    });
    return run.Task();
}

void MainThreadRunner::Run(std::function<void()> action, CancellationToken cancellationToken) {
    // The queue logs all other exceptions.
    PostToMainThread([action = std::move(action), token = std::move(cancellationToken)] {
        try {
            token.ThrowIfCancelled();
            action();
        } catch (const CancelledError&) {
        }
    });
}
