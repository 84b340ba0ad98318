/*
 * Checks that a schedule is complete before handing it to the derived runner. Run is a coroutine,
 * so the exception for missing tokens reaches the caller through the task.
 */
#include "foundation/startup/ARunner.h"

#include "foundation/startup/IncompleteDependencyGraphException.h"

namespace Quenlow::DependencyScheduler::Data {

using namespace Engine;

Task<> ARunner::Run(Ref<Schedule::ISchedule> schedule, CancellationToken cancellationToken) {
    if (!schedule->Missing().empty())
        throw Exceptions::IncompleteDependencyGraphException(Extensions::TrackMissingDependencies(*schedule));
    co_await RunImplementation(schedule, cancellationToken);
}

Task<> ARunner::DisposeExecutedTasks(Ref<Schedule::ISchedule> schedule) {
    co_await DisposeExecutedTasksImplementation(schedule);
}

}
