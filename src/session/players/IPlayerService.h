#pragma once

#include "engine/tasks/Task.h"
#include "world/entities/EntityId.h"
#include "world/profile/UserId.h"

#include <optional>

namespace Quenlow::Zimbary::Gameplay::PlayerSystem {

enum class PlayerKind { Local, Remote };

// The names of a player in the room.
struct PlayerIds {
    Entities::EntityId Entity;
    Server::DataStructures::UserId User;
    Server::DataStructures::RoomUserId RoomUser;
};

// What the connection to the game server asks of the players in the room. A service.
class IPlayerService {
public:
    virtual ~IPlayerService() = default;

    virtual bool PlayerAlreadyExists(const Server::DataStructures::UserId& userId) const = 0;

    // Ends when the player is there. Does nothing for somebody who already is, or is just being made. The
    // token tells that he has left before that: nothing remains of him then, and the task is cancelled.
    virtual Engine::Task<> Create(PlayerKind kind, PlayerIds ids, Engine::CancellationToken hasLeft = {}) = 0;

    // None if no such player is there.
    virtual std::optional<PlayerIds> TryGetIds(const Entities::EntityId& entity) const = 0;
    virtual std::optional<PlayerIds> TryGetIds(Server::DataStructures::RoomUserId roomUser) const = 0;

    // Shows that another player has shot there. Does nothing if he is not in the room.
    virtual void ShowShot(
        const Server::DataStructures::UserId& shooter, const Engine::Vector3& destination) = 0;
};

}
