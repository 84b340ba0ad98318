#pragma once

#include "engine/tasks/Cancellation.h"

#include <functional>

// Hands work from any thread to the main thread, which runs the game. It runs in the next frame, in the order
// in which it was handed over, and never inside the call. Work whose token is cancelled before its turn is
// not run.
class MainThreadRunner {
public:
    MainThreadRunner() = delete;

    // The task of the run. A failure ends only this task, so dropping the task drops the failure, too.
    static Engine::Task<> RunTask(
        std::function<void()> action, Engine::CancellationToken cancellationToken = {});

    // Leaves the run to itself; a failure is logged, cancellation is not.
    static void Run(std::function<void()> action, Engine::CancellationToken cancellationToken = {});
};
