#pragma once

#include "foundation/startup/ISchedule.h"

namespace Quenlow::DependencyScheduler::Data::Schedule {

// Starts each step as soon as what it requires is available; among those that are ready together, the one
// added last starts first. The run ends once every step has been started and, after that, one more token has
// become available; it does not wait for steps to finish. Steps whose requirements never come keep it waiting
// until it is cancelled.
class ConcurrentRunSchedule final : public Engine::Counted, public ISchedule {
public:
    std::set<DependencyToken> Missing() const override { return _missing; }

    std::vector<Engine::Ref<AStep>> ScheduledSteps() const override { return _stepsToRun; }

    Engine::Task<> RunSchedule(Engine::CancellationToken cancellationToken) override;
    // Starts all releases in the order in which the steps finished, then waits for all of them.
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
};

}
