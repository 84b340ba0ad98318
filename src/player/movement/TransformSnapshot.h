#pragma once

#include "engine/values/Math.h"

namespace Quenlow::Zimbary::Gameplay::MovementController {

// The pose of an object at one tick of its owner's clock.
struct TransformSnapshot {
    // Increases with each tick and doesn't wrap.
    int sequence = 0;
    // In world space.
    Engine::Vector3 position;
    Engine::Quaternion rotation;

    TransformSnapshot CopyWithSequence(int newSequence) const { return {newSequence, position, rotation}; }
};

}
