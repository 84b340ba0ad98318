#pragma once

#include "engine/values/OrderedMap.h"
#include "foundation/startup/ISchedule.h"

namespace Quenlow::DependencyScheduler::Data {

// The missing tokens, each with the steps that require it.
using MissingDependencies = Engine::OrderedMap<DependencyToken, std::vector<Engine::Ref<AStep>>>;

namespace Exceptions {

// Base of errors in schedules.
class DependencyException : public Engine::Error {
protected:
    using Error::Error;
};

// Steps require tokens that no step provides.
class IncompleteDependencyGraphException final : public DependencyException {
public:
    explicit IncompleteDependencyGraphException(MissingDependencies missing);

    const MissingDependencies& Missing() const { return _missing; }

private:
    static std::string MakeMessage(const MissingDependencies& missing);

    MissingDependencies _missing;
};

}

namespace Extensions {

// The missing tokens of a schedule, in the order in which its steps require them.
MissingDependencies TrackMissingDependencies(const Schedule::ISchedule& schedule);

}

}
