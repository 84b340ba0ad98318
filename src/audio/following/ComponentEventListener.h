#pragma once

#include "engine/scene/Component.h"
#include "engine/tasks/Disposable.h"

namespace QLCore::AudioSystem::SubSystems {

// Tells others when the object that it is put on is switched on or off, or destroyed.
class ComponentEventListener final : public Engine::Component, public Engine::IDisposable {
public:
    Engine::EventPort<void()>& OnBehaviourEnable() { return _onBehaviourEnable; }

    Engine::EventPort<void()>& OnBehaviourDisable() { return _onBehaviourDisable; }

    Engine::EventPort<void()>& OnBehaviourDestroy() { return _onBehaviourDestroy; }

    void OnEnabled() override { _onBehaviourEnable.Raise(); }

    void OnDisabled() override { _onBehaviourDisable.Raise(); }

    void OnDestroyed() override { _onBehaviourDestroy.Raise(); }

    // Drops the callbacks, so that nothing is called any more.
    void Dispose() override {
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
