#pragma once

#include "engine/tasks/Task.h"
#include "protocol/enemyShooter.pb.h"
#include "world/entities/EnemyState.h"
#include "world/entities/EntityId.h"

#include <optional>

namespace Quenlow::Zimbary::Gameplay::Shooter {

// The part of the shooter game that the connection to the game server uses. A service.
class IShooterGameService {
public:
    virtual ~IShooterGameService() = default;

    // Creates a zombie. It has a value for controlledBy if a player's client already controls it.
    virtual Engine::Task<> Create(Entities::EntityId entityId, EnemyMode mode, double health,
        std::optional<Entities::EntityId> controlledBy, EnemyType type) = 0;

    // Updates the high score of the room. It is only shown in a world with zombies.
    virtual void ReceiveHighScore(const Gameplay::Server::Generated::UpdateRoomHighScore& update) = 0;
};

}
