#pragma once

#include "foundation/startup/AStep.h"

#include <set>

namespace Quenlow::DependencyScheduler::Data::Schedule {

// Start-up steps and the order in which they run. It is filled, run once, and released once when the game
// ends.
class ISchedule {
public:
    virtual ~ISchedule() = default;

    // The tokens that some step requires and no step declares to provide.
    virtual std::set<DependencyToken> Missing() const = 0;

    // The steps in the order in which they were added.
    virtual std::vector<Engine::Ref<AStep>> ScheduledSteps() const = 0;

    virtual Engine::Task<> RunSchedule(Engine::CancellationToken cancellationToken) = 0;

    // Releases what the finished steps have handed back.
    virtual Engine::Task<> DisposeCompletedSteps() = 0;

    // Adds a step; one that is there already is not added again.
    virtual void Add(Engine::Ref<AStep> step) = 0;
};

}
