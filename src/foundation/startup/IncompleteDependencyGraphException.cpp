/*
 * Finds the tokens that a schedule lacks and the steps that need them, and words them as an error.
 * TrackMissingDependencies builds the collection that the exception's constructor takes; the
 * exception keeps it and makes its message from it.
 */
#include "foundation/startup/IncompleteDependencyGraphException.h"

#include "engine/values/Text.h"

namespace Quenlow::DependencyScheduler::Data {

namespace Exceptions {

// The base class is initialised first, so the message is made before missing is moved from.
IncompleteDependencyGraphException::IncompleteDependencyGraphException(MissingDependencies missing)
    : DependencyException(MakeMessage(missing))
    , _missing(std::move(missing)) {}

std::string IncompleteDependencyGraphException::MakeMessage(const MissingDependencies& missing) {
    std::string message = "Attempted to run schedule with incomplete dependencies:\n";
    for (const auto& [token, steps] : missing)
        message += token->ToString() + " required by " + Engine::Join(", ", steps) + "\n";
    return message;
}

}

MissingDependencies Extensions::TrackMissingDependencies(const Schedule::ISchedule& schedule) {
    const std::set<DependencyToken> missing = schedule.Missing();
    MissingDependencies tracked;
    for (const Engine::Ref<AStep>& step : schedule.ScheduledSteps()) {
        for (const DependencyToken required : step->Requires()) {
            // A step that requires two missing tokens is listed under both.
            if (missing.contains(required))
                tracked[required].push_back(step);
        }
    }
    return tracked;
}

}
