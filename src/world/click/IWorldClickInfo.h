#pragma once

#include "world/click/RayCastCollisionData.h"

#include <vector>

namespace Engine {

class Camera;

}

namespace Quenlow::Zimbary::Gameplay::InputSystem::WorldClick::Data {

// A click on the world, as those see it who offer commands for it or judge whether one may run.
class IWorldClickInfo {
public:
    virtual ~IWorldClickInfo() = default;

    // Through which the player saw what was clicked.
    virtual const Engine::Handle<Engine::Camera>& Camera() const = 0;

    // The nearest hit first; the same collider may come again with another hit.
    virtual const std::vector<RayCastCollisionData>& Targets() const = 0;
};

}
