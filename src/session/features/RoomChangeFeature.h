#pragma once

#include "engine/tasks/Task.h"
#include "protocol/room.pb.h"
#include "session/features/Feature.h"

#include <exception>

namespace Quenlow::Zimbary::Gameplay::RoomChange {

namespace Exceptions {

// The server has refused to let the player into the room. The original exception is nested.
class RoomChangeException final : public Engine::Error, public std::nested_exception {
public:
    // Must be constructed in the handler that has caught the refusal.
    RoomChangeException()
        : Error("Failed to change room") {}
};

}

using Server::Generated::RoomType;

// Moves the player to another room of the server that he is on.
class RoomChangeFeature final : public Server::Feature {
public:
    explicit RoomChangeFeature(Engine::Ref<Server::IServer> server);

    // Gives the room in which the player is afterwards. The scene of the room must already be loaded.
    Engine::Task<RoomType> ChangeRoom(RoomType type) const;
};

}
