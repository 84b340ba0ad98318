#pragma once

#include "engine/values/Curve.h"
#include "player/movement/RemoteInterpolator.h"

#include <deque>

namespace Quenlow::Zimbary::AnimationPreview {

// Simulates the game server between an avatar and its copy: samples arrive with a random delay, but in the
// order in which they were sent.
class AnimationSceneMockServer final : public Engine::Component {
public:
    // The avatar that is copied. If it is none, the copy moves to the origin.
    Engine::Handle<Engine::Transform> _source;
    // The interpolator of the copy.
    Engine::Handle<Gameplay::MovementController::RemoteInterpolator> _remote;
    float _latencyAmplitudeMs = 0;
    // Maps a random number from 0 to 1 to the factor for the amplitude.
    Engine::Curve _latencyDistribution;

    // Does nothing while the server's object is inactive.
    void SendMovementData(std::uint8_t sequence);
    void PlayOnRemoteWithDelay(std::function<void()> action);
    void ConsumePendingRequests();

    // In milliseconds.
    int RandomDelay() const;

    void OnEnabled() override { _mockRequestQueue.clear(); }

    void OnFrame() override { ConsumePendingRequests(); }

private:
    struct MockRequest {
        std::function<void()> Execute;
        bool ReadyForExecution = false;
    };

    Engine::Task<> Receive(std::shared_ptr<MockRequest> request, int delay);

    std::deque<std::shared_ptr<MockRequest>> _mockRequestQueue;
};

}
