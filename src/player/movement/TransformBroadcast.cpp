#include "player/movement/TransformBroadcast.h"

#include "engine/core/Clock.h"
#include "player/movement/RemoteInterpolator.h"

namespace Quenlow::Zimbary::Gameplay::MovementController {

using namespace Engine;

void TransformBroadcast::Sample(const Counted& source, Entities::Components::TransformComponent& component,
    const Transform& transform, std::uint8_t sequence) {
    // A smaller change of a coordinate or of the angle in degrees doesn't count.
    constexpr float SmallestChange = 0.01f;
    const Vector3 position = transform.Position();
    const Vector3 euler = transform.LocalEuler();
    const Vector3 change = glm::abs(position - _latestSentPosition);
    const double now = Clock::RealTime();
    if (std::max({change.x, change.y, change.z}) > SmallestChange ||
        std::abs(euler.y - _latestSentRotation) > SmallestChange)
        _lastUpdateTime = now;
    else if (now - _lastUpdateTime >= RemoteInterpolator::IdleUpdateInterval())
        return;
    component.Apply(source, {position, euler, sequence});
    _latestSentPosition = position;
    _latestSentRotation = euler.y;
}

}
