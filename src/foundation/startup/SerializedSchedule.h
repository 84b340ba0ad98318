#pragma once

#include "foundation/startup/ISchedule.h"

namespace Quenlow::DependencyScheduler {

// The start-up steps that are authored in the boot scene. Their order matters. Empty entries are ignored.
class SerializedSchedule {
public:
    std::vector<Engine::Ref<Data::AStep>> _steps;

    // Adds the steps to a schedule, in order.
    void Populate(Data::Schedule::ISchedule& schedule) const {
        for (const Engine::Ref<Data::AStep>& step : _steps) {
            if (step)
                schedule.Add(step);
        }
    }
};

}
