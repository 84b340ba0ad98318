#pragma once

#include "engine/tasks/Cancellation.h"
#include "engine/tasks/Disposable.h"
#include "foundation/startup/Dependency.h"

#include <vector>

namespace Quenlow::DependencyScheduler::Data {

// A step failed or was cancelled. The original exception is nested in this one.
class StepFailedException final : public Engine::Error, public std::nested_exception {
public:
    // To be constructed in the handler of the original exception, which it captures.
    explicit StepFailedException(const std::string& message)
        : Error(message) {}
};

// A step of the game's start-up, which usually creates a service and registers it. The schedule starts a step
// once all tokens that it requires are available. The fields of a step are set in the boot scene.
class AStep : public Engine::Counted {
public:
    struct RunResult {
        // The token that the step declares in Provides(), or none.
        DependencyToken Provides = nullptr;
        // Disposed when the game ends; usually Ref(this).
        Engine::Ref<Engine::IAsyncDisposable> DisposesWith;
    };

    // The tokens of all services that the step uses.
    virtual std::vector<DependencyToken> Requires() const { return {}; }

    virtual DependencyToken Provides() const { return nullptr; }

    // Runs the step. Any failure ends the task with a StepFailedException.
    Engine::Task<RunResult> RunInternal(Engine::CancellationToken cancellationToken);

protected:
    // Does the step's work. The task must end on the main thread.
    virtual Engine::Task<RunResult> Run(Engine::CancellationToken cancellationToken) = 0;
};

}
