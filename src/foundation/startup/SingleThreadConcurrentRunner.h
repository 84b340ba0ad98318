/*
 * Hands running and disposal straight to the schedule and returns its tasks unchanged, so the
 * order of the steps and any overlap between them are decided there, not in this runner.
 */
#pragma once

#include "foundation/startup/ARunner.h"

namespace Quenlow::DependencyScheduler {

// Runs all steps of a schedule on the main thread.
class SingleThreadConcurrentRunner final : public Data::ARunner {
protected:
    Engine::Task<> RunImplementation(Engine::Ref<Data::Schedule::ISchedule> schedule,
        Engine::CancellationToken cancellationToken) override {
        return schedule->RunSchedule(std::move(cancellationToken));
    }

    Engine::Task<> DisposeExecutedTasksImplementation(
        Engine::Ref<Data::Schedule::ISchedule> schedule) override {
        return schedule->DisposeCompletedSteps();
    }
};

}
