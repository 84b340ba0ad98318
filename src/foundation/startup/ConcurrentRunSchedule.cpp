#include "foundation/startup/ConcurrentRunSchedule.h"

#include "engine/core/Log.h"
#include "engine/tasks/Waits.h"
#include "engine/values/Format.h"

namespace Quenlow::DependencyScheduler::Data::Schedule {

using namespace Engine;

namespace {

// A release that fails at once must not keep the others from starting.
Task<> Release(Ref<IAsyncDisposable> disposable) {
    co_await disposable->DisposeAsync();
}

}

void ConcurrentRunSchedule::Add(Ref<AStep> step) {
    if (std::ranges::find(_stepsToRun, step) == _stepsToRun.end())
        _stepsToRun.push_back(step);
    _availableAfter.insert(step->Provides());
    _missing.erase(step->Provides());
    for (const DependencyToken required : step->Requires()) {
        if (!_availableAfter.contains(required))
            _missing.insert(required);
    }
}

Task<> ConcurrentRunSchedule::RunSchedule(CancellationToken cancellationToken) {
    Steps waiting = _stepsToRun;
    while (!waiting.empty()) {
        const std::size_t known = _runtimeAvailableDependencies.size();
        StartReadySteps(waiting, cancellationToken);
        co_await WaitUntil(
            [this, known] { return _runtimeAvailableDependencies.size() != known; }, cancellationToken);
    }
}

void ConcurrentRunSchedule::StartReadySteps(Steps& waiting, const CancellationToken& cancellationToken) {
    // A step that finishes at once can make those before it ready in the same pass.
    for (std::size_t i = waiting.size(); i-- > 0;) {
        if (!IsReady(*waiting[i]))
            continue;
        Start(*waiting[i], cancellationToken);
        waiting.erase(waiting.begin() + static_cast<std::ptrdiff_t>(i));
    }
}

bool ConcurrentRunSchedule::IsReady(const AStep& step) const {
    return std::ranges::all_of(step.Requires(),
        [this](DependencyToken required) { return _runtimeAvailableDependencies.contains(required); });
}

void ConcurrentRunSchedule::Start(AStep& step, const CancellationToken& cancellationToken) {
    const Task<AStep::RunResult> run = step.RunInternal(cancellationToken);
    // A failure is left to the task, which logs it.
    run.Then([self = Ref(this), run] {
        if (run.HasSucceeded())
            self->Complete(run.Get());
    });
}

void ConcurrentRunSchedule::Complete(const AStep::RunResult& result) {
    if (result.Provides)
        _runtimeAvailableDependencies.insert(result.Provides);
    if (result.DisposesWith) {
        _runtimeDisposeSet.push_back(result.DisposesWith);
        return;
    }
    Log::Error(Format("There is a step without a dispose method. This step provides: {0}",
        result.Provides ? FullTypeName(*result.Provides) : ""));
}

Task<> ConcurrentRunSchedule::DisposeCompletedSteps() {
    std::vector<Task<>> releases;
    // While releases run, one more step may finish; its release is added to the list.
    for (std::size_t i = 0; i < _runtimeDisposeSet.size(); ++i)
        releases.push_back(Release(_runtimeDisposeSet[i]));
    return AllOf(std::move(releases));
}

}
