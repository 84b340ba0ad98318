#pragma once

#include "foundation/startup/AStep.h"

#include <set>

namespace Quenlow::DependencyScheduler::Data::Schedule {

// A schedule of start-up steps. It is filled, run once, and disposed once when the game ends.
class ISchedule {
public:
    virtual ~ISchedule() = default;

    // The tokens that some step requires but no step provides.
    virtual std::set<DependencyToken> Missing() const = 0;

    // The steps in the order in which they were added.
    virtual std::vector<Engine::Ref<AStep>> ScheduledSteps() const = 0;

    virtual Engine::Task<> RunSchedule(Engine::CancellationToken cancellationToken) = 0;

    // Disposes the results of the finished steps.
    virtual Engine::Task<> DisposeCompletedSteps() = 0;

    // Adds a step. A step that was already added is ignored.
    virtual void Add(Engine::Ref<AStep> step) = 0;
};

}
