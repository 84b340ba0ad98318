#pragma once

#include "engine/scene/Component.h"
#include "foundation/startup/ConcurrentRunSchedule.h"
#include "foundation/startup/SerializedSchedule.h"
#include "foundation/startup/SingleThreadConcurrentRunner.h"

namespace Quenlow::Zimbary::Gameplay::Initialization {

// Starts all services of the game by the steps that are authored in the boot scene, and ends them with the
// game.
class InitializationSequence final : public Engine::Component {
public:
    // Whether OnStarted begins the sequence.
    bool _initializeFromLifetime = true;
    DependencyScheduler::SerializedSchedule _schedule;

    void OnCreated() override;
    void OnStarted() override;
    void OnDestroyed() override;

private:
    Engine::Task<> Initialize();
    // Only the first call has an effect.
    Engine::Task<> Dispose();
    void UnloadOtherScenes() const;

    const Engine::Ref<DependencyScheduler::Data::ARunner> _runner =
        Engine::Make<DependencyScheduler::SingleThreadConcurrentRunner>();
    Engine::Ref<DependencyScheduler::Data::Schedule::ConcurrentRunSchedule> _runTimePhaseSchedule =
        Engine::Make<DependencyScheduler::Data::Schedule::ConcurrentRunSchedule>();
    bool _isDisposed = false;
};

}
