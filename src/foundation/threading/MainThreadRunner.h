#pragma once

#include "engine/tasks/Cancellation.h"

#include <functional>

// Runs functions from any thread on the main thread: in the next frame, in the order of the calls, and never
// within the call itself. A function whose token is cancelled before is not run.
class MainThreadRunner {
public:
    MainThreadRunner() = delete;

    // Returns a task that ends with the function. If the function fails, so does the task; if no code awaits
    // it, the failure is ignored.
    static Engine::Task<> RunTask(
        std::function<void()> action, Engine::CancellationToken cancellationToken = {});

    // Runs the function without a task. A failure is logged, a cancellation is not.
    static void Run(std::function<void()> action, Engine::CancellationToken cancellationToken = {});
};
