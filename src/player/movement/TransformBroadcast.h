#pragma once

#include "engine/scene/Transform.h"
#include "world/entities/components/TransformComponent.h"

namespace Quenlow::Zimbary::Gameplay::MovementController {

// Passes the pose of an object that this client moves to its transform component, from which it is sent to
// the others. Once the object has stood still for a moment, nothing is passed until it moves again.
class TransformBroadcast {
public:
    // Called about once a tick. The source is what the component names as the origin of the change.
    void Sample(const Engine::Counted& source, Entities::Components::TransformComponent& component,
        const Engine::Transform& transform, std::uint8_t sequence);

private:
    Engine::Vector3 _latestSentPosition{0};
    float _latestSentRotation = 0;
    // The real time of the last change, or zero while nothing is passed.
    double _lastUpdateTime = 0;
    double _latestSampleTime = 0;
};

}
