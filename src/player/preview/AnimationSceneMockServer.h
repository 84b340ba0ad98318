#pragma once

#include "engine/values/Curve.h"
#include "player/movement/RemoteInterpolator.h"

#include <deque>

namespace Quenlow::Zimbary::AnimationPreview {

// Stands in for the game server between an avatar and its copy: samples come late, each by another time, but
// in the order in which they were sent.
class AnimationSceneMockServer final : public Engine::Component {
public:
    // The one that is copied; without it, the copy is sent to the origin.
    Engine::Handle<Engine::Transform> _source;
    // Of the copy.
    Engine::Handle<Gameplay::MovementController::RemoteInterpolator> _remote;
    float _latencyAmplitudeMs = 0;
    // Over random numbers from 0 to 1, by which the amplitude is multiplied.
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
