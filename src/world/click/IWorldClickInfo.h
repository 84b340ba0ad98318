#pragma once

#include "world/click/RayCastCollisionData.h"

#include <vector>

namespace Engine {

class Camera;

}

namespace Quenlow::Zimbary::Gameplay::InputSystem::WorldClick::Data {

// A click on the world, as seen by the entities that offer commands for it and by the filters of these
// commands.
class IWorldClickInfo {
public:
    virtual ~IWorldClickInfo() = default;

    // The camera through which the player saw what he clicked.
    virtual const Engine::Handle<Engine::Camera>& Camera() const = 0;

    // The possible targets, the nearest first. A collider may occur several times, with different hits.
    virtual const std::vector<RayCastCollisionData>& Targets() const = 0;
};

}
