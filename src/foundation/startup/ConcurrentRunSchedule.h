#pragma once

#include "foundation/startup/ISchedule.h"

namespace Quenlow::DependencyScheduler::Data::Schedule {

// Starts each step as soon as all its required tokens are available. Of several ready steps, the one added
// last starts first. The run ends when all steps have been started and one more token has become
// available since the last of them were ready; it does not wait for the steps to finish. If a token never
// becomes available, the run lasts until it is cancelled.
class ConcurrentRunSchedule final : public Engine::Counted, public ISchedule {
public:
    std::set<DependencyToken> Missing() const override { return _missing; }

    std::vector<Engine::Ref<AStep>> ScheduledSteps() const override { return _stepsToRun; }

    Engine::Task<> RunSchedule(Engine::CancellationToken cancellationToken) override;
    // Starts all disposals in the order in which the steps finished, then waits for all of them. A step
    // that finishes later is disposed at once, but this does not wait for it.
    Engine::Task<> DisposeCompletedSteps() override;
    void Add(Engine::Ref<AStep> step) override;

private:
    using Steps = std::vector<Engine::Ref<AStep>>;

    void StartReadySteps(Steps& waiting, const Engine::CancellationToken& cancellationToken);
    bool IsReady(const AStep& step) const;
    void Start(AStep& step, const Engine::CancellationToken& cancellationToken);
    void Complete(const AStep::RunResult& result);

    std::set<DependencyToken> _missing;
    std::set<DependencyToken> _availableAfter;
    Steps _stepsToRun;
    std::set<DependencyToken> _runtimeAvailableDependencies;
    std::vector<Engine::Ref<Engine::IAsyncDisposable>> _runtimeDisposeSet;
    // Whether everything in the set is being disposed.
    bool _areDisposalsStarted = false;
};

}
