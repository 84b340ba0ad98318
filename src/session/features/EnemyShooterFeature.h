#pragma once

#include "engine/tasks/Task.h"
#include "session/features/Feature.h"
#include "world/entities/EntityId.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Server {

// What the game server says about the enemies that walk a room, and hears about the fight against them.
class EnemyShooterFeature final : public Gameplay::Server::Feature {
public:
    explicit EnemyShooterFeature(Engine::Ref<Gameplay::Server::IServer> server);

    // Whether there are any in this room.
    Engine::Task<bool> IsMechanicRunning() const;

    // An enemy has hit the local player, who loses so many points of his health.
    void SendEnemyHitPlayer(const Entities::EntityId& enemyId, float damage) const;
    void SendPlayerDeathMessage(const Entities::EntityId& killerEnemyId) const;
    void SendPlayerRespawnMessage() const;
};

}
