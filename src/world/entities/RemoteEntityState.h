#pragma once

#include "engine/values/Math.h"
#include "world/entities/EntityId.h"

namespace Quenlow::Zimbary::Gameplay::Server::DataStructures {

// Where an entity was when somebody told, as it comes from the server.
struct RemoteEntityState {
    Entities::EntityId Id;
    Engine::Vector3 Position;
    // About the vertical axis, in degrees.
    float Rotation = 0;
    std::uint8_t Sequence = 0;
};

}
