/*
 * Runs start-up steps concurrently, in an order given by the tokens they require and provide. Add
 * tracks which tokens are still missing, RunSchedule starts steps as tokens arrive, and Complete
 * records each finished step's token and disposable. DisposeCompletedSteps later works through
 * those disposables.
 */
#include "foundation/startup/ConcurrentRunSchedule.h"

#include "engine/core/Log.h"
#include "engine/tasks/Waits.h"
#include "engine/values/Format.h"

namespace Quenlow::DependencyScheduler::Data::Schedule {

using namespace Engine;

namespace {

// A coroutine, so that a DisposeAsync that throws at once does not keep the others from starting.
Task<> DisposeItem(Ref<IAsyncDisposable> disposable) {
    co_await disposable->DisposeAsync();
}

}

void ConcurrentRunSchedule::Add(Ref<AStep> step) {
    if (std::ranges::find(_stepsToRun, step) == _stepsToRun.end())
        _stepsToRun.push_back(step);
    // Steps may be added in any order. If a step requiring T comes first, T is missing until its
    // provider is added; if the provider comes first, T is never entered as missing.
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
        // Counted before the steps start, because one may finish at once. If the count goes from 2
        // to 3 during the start, the wait sees the change; a count taken afterwards would miss it.
        const std::size_t availableCount = _runtimeAvailableDependencies.size();
        StartReadySteps(waiting, cancellationToken);
        co_await WaitUntil(
            [this, availableCount] { return _runtimeAvailableDependencies.size() != availableCount; },
            cancellationToken);
    }
}

void ConcurrentRunSchedule::StartReadySteps(Steps& waiting, const CancellationToken& cancellationToken) {
    // Backwards: a step that finishes at once can make steps before it ready in the same pass.
    for (std::size_t i = waiting.size(); i-- > 0;) {
        if (!IsReady(*waiting[i]))
            continue;
        Start(*waiting[i], cancellationToken);
        // Erasing moves only the later entries, which this backward pass has already visited.
        waiting.erase(waiting.begin() + static_cast<std::ptrdiff_t>(i));
    }
}

bool ConcurrentRunSchedule::IsReady(const AStep& step) const {
    return std::ranges::all_of(step.Requires(),
        [this](DependencyToken required) { return _runtimeAvailableDependencies.contains(required); });
}

void ConcurrentRunSchedule::Start(AStep& step, const CancellationToken& cancellationToken) {
    const Task<AStep::RunResult> run = step.RunInternal(cancellationToken);
    // The task itself logs a failure.
    run.Then([self = Ref(this), run] {
        if (run.HasSucceeded())
            self->Complete(run.Get());
    });
}

void ConcurrentRunSchedule::Complete(const AStep::RunResult& result) {
    // The new token changes the set's size, which ends the wait in RunSchedule. A token that is
    // already present does not.
    if (result.Provides)
        _runtimeAvailableDependencies.insert(result.Provides);
    if (result.DisposesWith) {
        _runtimeDisposeSet.push_back(result.DisposesWith);
        // The disposal loop has already passed, so a late result must be disposed from here.
        if (_areDisposalsStarted)
            DisposeItem(result.DisposesWith).Forget();
        return;
    }
    Log::Error(Format("There is a step without a dispose method. This step provides: {0}",
        result.Provides ? FullTypeName(*result.Provides) : ""));
}

Task<> ConcurrentRunSchedule::DisposeCompletedSteps() {
    std::vector<Task<>> disposals;
    // While this is false, Complete only appends, and the loop below picks up the entry. This
    // keeps such an entry from being disposed twice.
    _areDisposalsStarted = false;
    // Starting a disposal may complete another step, which then adds an entry to the set.
    for (std::size_t i = 0; i < _runtimeDisposeSet.size(); ++i)
        disposals.push_back(DisposeItem(_runtimeDisposeSet[i]));
    _areDisposalsStarted = true;
    return AllOf(std::move(disposals));
}

}
