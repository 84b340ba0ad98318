#pragma once

#include "foundation/services/ServiceLocator.h"
#include "foundation/startup/AStep.h"

namespace Quenlow::Zimbary::Gameplay::Initialization {

using DependencyScheduler::Data::AStep;
using DependencyScheduler::Data::Dependency;
using DependencyScheduler::Data::DependencyToken;
using Utils::ServiceLocator;

// Base of the start-up steps. Each step provides one thing that other steps wait for, and requires the things
// that it uses.
template <class TProvided, class... TRequired>
class Initializer : public AStep, public Engine::IAsyncDisposable {
public:
    std::vector<DependencyToken> Requires() const override { return {Dependency<TRequired>::Token()...}; }

    DependencyToken Provides() const override { return Dependency<TProvided>::Token(); }

    Engine::Task<> DisposeAsync() override { return Engine::CompletedTask(); }

protected:
    // The result of a finished step.
    RunResult Done() { return {Provides(), Engine::Ref<Engine::IAsyncDisposable>(this)}; }
};

// A step that creates a service and registers it until the game ends.
template <class TService, class... TRequired>
class ServiceInitializer : public Initializer<TService, TRequired...> {
public:
    Engine::Task<> DisposeAsync() override {
        ServiceLocator::Remove<TService>(Utils::AutoDispose::Yes);
        return Engine::CompletedTask();
    }

protected:
    Engine::Task<AStep::RunResult> Run(Engine::CancellationToken) override {
        ServiceLocator::Add<TService>(MakeService());
        return Engine::CompletedTask(this->Done());
    }

    virtual Engine::Ref<TService> MakeService() = 0;
};

}
