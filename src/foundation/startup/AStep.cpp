/*
 * Wraps a step's failures in one exception type that names the step.
 */
#include "foundation/startup/AStep.h"

#include "engine/values/Format.h"

namespace Quenlow::DependencyScheduler::Data {

Engine::Task<AStep::RunResult> AStep::RunInternal(Engine::CancellationToken cancellationToken) {
    try {
        // Awaited inside the try block, so failures after a suspension are caught too.
        co_return co_await Run(std::move(cancellationToken));
    } catch (...) {
        throw StepFailedException(Engine::Format("Failed executing {0}", *this));
    }
}

}
