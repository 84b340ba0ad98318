#pragma once

#include "engine/tasks/Task.h"
#include "world/entities/EntityId.h"
#include "world/profile/UserId.h"

#include <optional>

namespace Quenlow::Zimbary::Gameplay::PlayerSystem {

enum class PlayerKind { Local, Remote };

// The ids of a player in the room.
struct PlayerIds {
    Entities::EntityId Entity;
    Server::DataStructures::UserId User;
    Server::DataStructures::RoomUserId RoomUser;
};

// The part of the player system that the connection to the game server uses. A service.
class IPlayerService {
public:
    virtual ~IPlayerService() = default;

    virtual bool PlayerAlreadyExists(const Server::DataStructures::UserId& userId) const = 0;

    // Creates a player in the world. Does nothing if the player exists already or is being created. If he
    // leaves before that is done, the caller cancels the token: everything that was created is removed, and
    // the task is cancelled.
    virtual Engine::Task<> Create(PlayerKind kind, PlayerIds ids, Engine::CancellationToken hasLeft = {}) = 0;

    // None if there is no such player.
    virtual std::optional<PlayerIds> TryGetIds(const Entities::EntityId& entity) const = 0;
    virtual std::optional<PlayerIds> TryGetIds(Server::DataStructures::RoomUserId roomUser) const = 0;

    // Shows the shot of another player at a destination. Does nothing if that player is not in the room.
    virtual void ShowShot(
        const Server::DataStructures::UserId& shooter, const Engine::Vector3& destination) = 0;
};

}
