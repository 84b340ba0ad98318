#pragma once

#include "engine/cameras/CameraLimit.h"
#include "engine/scene/Layers.h"

#include <limits>

namespace Quenlow::Zimbary::Gameplay::CameraSystem {

// Keeps its object's camera on the player's side of walls, so that the camera follows him into rooms. The
// camera moves closer at once and moves back gradually. The player's body is hidden while the camera is so
// close that the body would fill the view.
class CameraWalls final : public Engine::CameraLimit {
public:
    // The layers of walls.
    Engine::LayerMask _layers;
    // The layers of the player's own body.
    Engine::LayerMask _body;

    Engine::Vector3 Limit(
        const Engine::Vector3& position, const Engine::Vector3& target, float seconds) override;

    void OnDisabled() override { ShowBody(true); }

private:
    void ShowBody(bool isShown) const;

    // The present distance from the target; unlimited at first.
    float _distance = std::numeric_limits<float>::max();
};

}
