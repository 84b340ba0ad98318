#pragma once

#include "engine/tasks/Task.h"
#include "protocol/room.pb.h"
#include "session/features/Feature.h"

#include <exception>

namespace Quenlow::Zimbary::Gameplay::RoomChange {

namespace Exceptions {

// The server does not let the player into the room. Its refusal is nested in this one.
class RoomChangeException final : public Engine::Error, public std::nested_exception {
public:
    // To be made where the refusal is caught.
    RoomChangeException()
        : Error("Failed to change room") {}
};

}

using Server::Generated::RoomType;

// Moves the player to another room of the server that he is on.
class RoomChangeFeature final : public Server::Feature {
public:
    explicit RoomChangeFeature(Engine::Ref<Server::IServer> server);

    // Ends with the room where the player is then. The scene that shows it must be there before.
    Engine::Task<RoomType> ChangeRoom(RoomType type) const;
};

}
