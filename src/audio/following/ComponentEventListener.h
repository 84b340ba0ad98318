/*
 * Turns the engine's lifecycle callbacks on a component into events, so that other code can react
 * to them without deriving from the component. Subscribers come in through the three ports and
 * share the events behind them until Dispose drops them.
 */
#pragma once

#include "engine/scene/Component.h"
#include "engine/tasks/Disposable.h"

namespace QLCore::AudioSystem::SubSystems {

// Raises events when its object is enabled, disabled or destroyed.
class ComponentEventListener final : public Engine::Component, public Engine::IDisposable {
public:
    Engine::EventPort<void()>& OnBehaviourEnable() { return _onBehaviourEnable; }

    Engine::EventPort<void()>& OnBehaviourDisable() { return _onBehaviourDisable; }

    Engine::EventPort<void()>& OnBehaviourDestroy() { return _onBehaviourDestroy; }

    void OnEnabled() override { _onBehaviourEnable.Raise(); }

    void OnDisabled() override { _onBehaviourDisable.Raise(); }

    void OnDestroyed() override { _onBehaviourDestroy.Raise(); }

    // Removes all subscribers.
    void Dispose() override {
        // Only the subscriptions go: the component stays on its object and can take new
        // subscribers.
        _onBehaviourEnable.Clear();
        _onBehaviourDisable.Clear();
        _onBehaviourDestroy.Clear();
    }

private:
    Engine::Event<void()> _onBehaviourEnable;
    Engine::Event<void()> _onBehaviourDisable;
    Engine::Event<void()> _onBehaviourDestroy;
};

}
