#pragma once

#include "engine/scene/Component.h"

namespace Quenlow::Zimbary::Gameplay::MovementController {

// Takes the poses that arrive for an object which finds its way by itself, and leaves it where it is.
class RemoteSnapper final : public Engine::Component {
public:
    void SetTransform(const Engine::Vector3& position, const Engine::Quaternion& rotation) {
        (void)position;
        (void)rotation;
    }
};

}
