#pragma once

#include "foundation/startup/ISchedule.h"

#include <utility>

namespace Quenlow::DependencyScheduler::Data {

// Runs schedules, but only those in which every required token is provided by some step.
class ARunner : public Engine::Counted {
public:
    // Fails with IncompleteDependencyGraphException, and starts nothing, if a token is missing.
    Engine::Task<> Run(
        Engine::Ref<Schedule::ISchedule> schedule, Engine::CancellationToken cancellationToken = {});

    // Releases what the steps of the schedule have handed back.
    Engine::Task<> DisposeExecutedTasks(Engine::Ref<Schedule::ISchedule> schedule);

protected:
    virtual Engine::Task<> RunImplementation(
        Engine::Ref<Schedule::ISchedule> schedule, Engine::CancellationToken cancellationToken) = 0;
    virtual Engine::Task<> DisposeExecutedTasksImplementation(Engine::Ref<Schedule::ISchedule> schedule) = 0;
};

}
