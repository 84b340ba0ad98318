#pragma once

#include "engine/values/Math.h"
#include "world/entities/EntityId.h"

namespace Quenlow::Zimbary::Gameplay::Server::DataStructures {

// The position of an entity at the moment of sending, as received from the server.
struct RemoteEntityState {
    Entities::EntityId Id;
    Engine::Vector3 Position;
    // The angle about the vertical axis, in degrees.
    float Rotation = 0;
    std::uint8_t Sequence = 0;
};

}
