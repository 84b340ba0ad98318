#pragma once

#include "engine/cameras/CameraLimit.h"
#include "engine/scene/Layers.h"

#include <limits>

namespace Quenlow::Zimbary::Gameplay::CameraSystem {

// Keeps the camera beside it on the near side of walls, so that it follows the player into rooms. It comes
// close at once and goes back in its own time. Where it is so close that his body would fill the view, that
// is not shown.
class CameraWalls final : public Engine::CameraLimit {
public:
    // What counts as a wall.
    Engine::LayerMask _layers;
    // What the player's own body is on.
    Engine::LayerMask _body;

    Engine::Vector3 Limit(
        const Engine::Vector3& position, const Engine::Vector3& target, float seconds) override;

    void OnDisabled() override { ShowBody(true); }

private:
    void ShowBody(bool isShown) const;

    // From the target; as far as it likes at first.
    float _distance = std::numeric_limits<float>::max();
};

}
