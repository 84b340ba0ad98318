#pragma once

#include "engine/scene/Component.h"

namespace Quenlow::Zimbary::Gameplay::MovementController {

// Ignores the received poses of an object that moves by itself.
class RemoteSnapper final : public Engine::Component {
public:
    void SetTransform(const Engine::Vector3& position, const Engine::Quaternion& rotation) {
        (void)position;
        (void)rotation;
    }
};

}
