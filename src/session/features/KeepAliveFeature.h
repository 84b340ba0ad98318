#pragma once

#include "engine/tasks/Disposable.h"
#include "session/features/Feature.h"
#include "ui/input/InputManager.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

// Detects when the player has made no input for a long time.
class KeepAliveFeature final : public Feature, public Engine::IDisposable {
public:
    // In seconds of real time.
    static constexpr double IDLE_TIMEOUT = 300;

    explicit KeepAliveFeature(Engine::Ref<IServer> server);

    // Raised once when the time without input is over, and by DisconnectPlayer.
    Engine::EventPort<void()>& IdleTimeDisconnect() { return _idleTimeDisconnect; }

    void DisconnectPlayer() { _idleTimeDisconnect.Raise(); }

    void Dispose() override;

private:
    void KeepAlive(const Engine::InputActionContext& context);
    std::vector<Engine::InputAction*> WatchedActions() const;
    Engine::Task<> WatchIdleTime();

    Engine::Event<void()> _idleTimeDisconnect;
    const Engine::CancellationSource _source;
    const Engine::Ref<InputSystem::InputManager> _input;
    double _timeOutStart = 0;
};

}
