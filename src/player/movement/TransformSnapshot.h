#pragma once

#include "engine/values/Math.h"

namespace Quenlow::Zimbary::Gameplay::MovementController {

// Where an object was at one tick of its owner's clock.
struct TransformSnapshot {
    // Grows from tick to tick without wrapping.
    int sequence = 0;
    // In the world.
    Engine::Vector3 position;
    Engine::Quaternion rotation;

    TransformSnapshot CopyWithSequence(int newSequence) const { return {newSequence, position, rotation}; }
};

}
