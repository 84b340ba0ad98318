#pragma once

#include "engine/cameras/CameraLimit.h"
#include "engine/scene/Layers.h"

namespace Quenlow::Zimbary::Gameplay::CameraSystem {

// Keeps the camera beside it on the near side of walls, so that it follows the player into rooms. It comes
// close at once and goes back in its own time.
class CameraWalls final : public Engine::CameraLimit {
public:
    // What counts as a wall.
    Engine::LayerMask _layers;

    Engine::Vector3 Limit(
        const Engine::Vector3& position, const Engine::Vector3& target, float seconds) override;

private:
    float _distance = 0;
};

}
