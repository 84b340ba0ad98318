#pragma once

#include "engine/scene/Component.h"
#include "foundation/startup/ConcurrentRunSchedule.h"
#include "foundation/startup/SerializedSchedule.h"
#include "foundation/startup/SingleThreadConcurrentRunner.h"

namespace Quenlow::Zimbary::Gameplay::Initialization {

// Starts all services of the game, by the steps that the boot scene is authored with, and ends them with the
// game.
class InitializationSequence final : public Engine::Component {
public:
    // Whether it begins by itself.
    bool _initializeFromLifetime = true;
    DependencyScheduler::SerializedSchedule _schedule;

    void OnCreated() override;
    void OnStarted() override;
    void OnDestroyed() override;

private:
    Engine::Task<> Initialize();
    // The first call does it.
    Engine::Task<> Dispose();

    const Engine::Ref<DependencyScheduler::Data::ARunner> _runner =
        Engine::Make<DependencyScheduler::SingleThreadConcurrentRunner>();
    Engine::Ref<DependencyScheduler::Data::Schedule::ConcurrentRunSchedule> _runTimePhaseSchedule =
        Engine::Make<DependencyScheduler::Data::Schedule::ConcurrentRunSchedule>();
    bool _isDisposed = false;
};

}
