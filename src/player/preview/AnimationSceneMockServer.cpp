#include "player/preview/AnimationSceneMockServer.h"

#include "engine/scene/SceneNode.h"
#include "engine/tasks/Waits.h"
#include "engine/values/Random.h"

namespace Quenlow::Zimbary::AnimationPreview {

using namespace Engine;

void AnimationSceneMockServer::SendMovementData(std::uint8_t sequence) {
    if (!Node().IsActive())
        return;
    const Vector3 position = _source ? _source->Position() : Vector3(0);
    const Quaternion rotation = _source ? _source->Rotation() : Quaternion(1, 0, 0, 0);
    PlayOnRemoteWithDelay([remote = _remote, sequence, position, rotation] {
        remote->SetTransform(sequence, position, rotation, true);
    });
}

void AnimationSceneMockServer::PlayOnRemoteWithDelay(std::function<void()> action) {
    _mockRequestQueue.push_back(std::make_shared<MockRequest>(MockRequest{std::move(action)}));
    Receive(_mockRequestQueue.back(), RandomDelay()).Forget();
}

Task<> AnimationSceneMockServer::Receive(std::shared_ptr<MockRequest> request, int delay) {
    if (delay > 0)
        co_await RealDelay(delay / 1000.0);
    request->ReadyForExecution = true;
}

void AnimationSceneMockServer::ConsumePendingRequests() {
    while (!_mockRequestQueue.empty() && _mockRequestQueue.front()->ReadyForExecution) {
        const auto request = _mockRequestQueue.front();
        _mockRequestQueue.pop_front();
        request->Execute();
    }
}

int AnimationSceneMockServer::RandomDelay() const {
    const float delay = _latencyAmplitudeMs * _latencyDistribution.Evaluate(Random::Shared().Value());
    return std::isfinite(delay) && delay > 0 ? static_cast<int>(delay) : 0;
}

}
