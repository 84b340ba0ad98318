#pragma once

#include "engine/tasks/Task.h"
#include "protocol/enemyShooter.pb.h"
#include "world/entities/EnemyState.h"
#include "world/entities/EntityId.h"

#include <optional>

namespace Quenlow::Zimbary::Gameplay::Shooter {

// What the connection to the game server tells the fight against the zombies. A service.
class IShooterGameService {
public:
    virtual ~IShooterGameService() = default;

    // Puts a zombie into the world. A player's client may control it already.
    virtual Engine::Task<> Create(Entities::EntityId entityId, EnemyMode mode, double health,
        std::optional<Entities::EntityId> controlledBy, EnemyType type) = 0;

    // The room's record. Nobody sees it in a world without zombies.
    virtual void ReceiveHighScore(const Gameplay::Server::Generated::UpdateRoomHighScore& update) = 0;
};

}
