#pragma once

#include "foundation/startup/ISchedule.h"

#include <utility>

namespace Quenlow::DependencyScheduler::Data {

// Base of runners for schedules. A schedule runs only if every required token is provided by one of its
// steps.
class ARunner : public Engine::Counted {
public:
    // Fails with IncompleteDependencyGraphException, before any step starts, if a token is missing.
    Engine::Task<> Run(
        Engine::Ref<Schedule::ISchedule> schedule, Engine::CancellationToken cancellationToken = {});

    // Disposes the results of the finished steps.
    Engine::Task<> DisposeExecutedTasks(Engine::Ref<Schedule::ISchedule> schedule);

protected:
    virtual Engine::Task<> RunImplementation(
        Engine::Ref<Schedule::ISchedule> schedule, Engine::CancellationToken cancellationToken) = 0;
    virtual Engine::Task<> DisposeExecutedTasksImplementation(Engine::Ref<Schedule::ISchedule> schedule) = 0;
};

}
