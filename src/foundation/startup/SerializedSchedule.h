#pragma once

#include "foundation/startup/ISchedule.h"

namespace Quenlow::DependencyScheduler {

// The start-up steps that the boot scene is authored with. Their order matters; empty entries do not.
class SerializedSchedule {
public:
    std::vector<Engine::Ref<Data::AStep>> _steps;

    // Hands the steps to a schedule, in order.
    void Populate(Data::Schedule::ISchedule& schedule) const {
        for (const Engine::Ref<Data::AStep>& step : _steps) {
            if (step)
                schedule.Add(step);
        }
    }
};

}
