#include "player/movement/TransformBroadcast.h"

#include "engine/core/Clock.h"
#include "player/movement/RemoteInterpolator.h"

namespace Quenlow::Zimbary::Gameplay::MovementController {

using namespace Engine;

namespace {

// The part of the way since the latest sample that the object had made when the present tick began.
float PartAtStartOfTick(double latestSample, double now) {
    const double start = RemoteInterpolator::StartOfTick(now);
    return start <= latestSample ? 0 : static_cast<float>((start - latestSample) / (now - latestSample));
}

}

void TransformBroadcast::Sample(const Counted& source, Entities::Components::TransformComponent& component,
    const Transform& transform, std::uint8_t sequence) {
    // A smaller change of a coordinate or of the angle in degrees doesn't count.
    constexpr float SmallestChange = 0.01f;
    const Vector3 position = transform.Position();
    const Vector3 euler = transform.LocalEuler();
    const Vector3 change = glm::abs(position - _latestSentPosition);
    const double now = Clock::RealTime();
    const double latestSample = std::exchange(_latestSampleTime, now);
    const bool wasSilent = _lastUpdateTime == 0;
    if (std::max({change.x, change.y, change.z}) > SmallestChange ||
        std::abs(euler.y - _latestSentRotation) > SmallestChange)
        _lastUpdateTime = now;
    // The latest change has only been sent in part. After a long frame, the rest is still due.
    else if (now - _lastUpdateTime >= RemoteInterpolator::IdleUpdateInterval() &&
             latestSample > _lastUpdateTime) {
        _lastUpdateTime = 0;
        return;
    }
    // The others take a sample for the moment when its tick began. If it had the present pose, they would see
    // the object move fast and slowly in turn. Over longer ways, it has not moved but jumped. The first
    // sample after a silence has the present pose, because the others take more time for the way to it.
    constexpr float LongestWay = 3;
    const float part = wasSilent || Length(change) >= LongestWay ? 1 : PartAtStartOfTick(latestSample, now);
    const float turn = AngleDifference(_latestSentRotation, euler.y);
    component.Apply(source, {Lerp(_latestSentPosition, position, part),
                                Vector3(euler.x, _latestSentRotation + part * turn, euler.z), sequence});
    _latestSentPosition = position;
    _latestSentRotation = euler.y;
}

}
