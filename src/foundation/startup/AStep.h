#pragma once

#include "engine/tasks/Cancellation.h"
#include "engine/tasks/Disposable.h"
#include "foundation/startup/Dependency.h"

#include <vector>

namespace Quenlow::DependencyScheduler::Data {

// A step failed, or was cancelled. The step's own failure is nested in this one.
class StepFailedException final : public Engine::Error, public std::nested_exception {
public:
    // To be made where the step's failure is caught.
    explicit StepFailedException(const std::string& message)
        : Error(message) {}
};

// One piece of the game's start-up: as a rule it makes a service and registers it. The schedule starts a step
// once everything that it requires has been provided. Its fields are authored in the boot scene.
class AStep : public Engine::Counted {
public:
    struct RunResult {
        // What is available from now on, or none: the token that the step declares.
        DependencyToken Provides = nullptr;
        // What undoes the step when the game ends: as a rule Ref(this).
        Engine::Ref<Engine::IAsyncDisposable> DisposesWith;
    };

    // The tokens of all services that the step finds while it runs.
    virtual std::vector<DependencyToken> Requires() const { return {}; }

    virtual DependencyToken Provides() const { return nullptr; }

    // Runs the step; whatever goes wrong ends the task with a StepFailedException.
    Engine::Task<RunResult> RunInternal(Engine::CancellationToken cancellationToken);

protected:
    // Does the step's work. The task ends on the main thread.
    virtual Engine::Task<RunResult> Run(Engine::CancellationToken cancellationToken) = 0;
};

}
