#pragma once

#include "protocol/enemy.pb.h"
#include "protocol/enemyShooter.pb.h"
#include "session/features/EntityDispatchingFeature.h"
#include "world/entities/components/TransformComponent.h"
#include "world/entities/EnemyState.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Server {

namespace Generated = Gameplay::Server::Generated;

// Handles the enemies in a room and the shooter game against them.
class EnemyShooterFeature final : public Gameplay::Server::EntityDispatchingFeature {
public:
    using EntityId = Entities::EntityId;

    explicit EnemyShooterFeature(Engine::Ref<Gameplay::Server::IServer> server);

    // Whether the shooter game runs in this room.
    Engine::Task<bool> IsMechanicRunning() const;

    // The server's clock, in milliseconds; 0 if the server refuses to tell.
    Engine::Task<std::int64_t> GetEnemyShooterTimestamp() const;

    // --- The local player's round ---

    void SendGameStart() const;
    // The callback gets the reply. It is not called if the request fails.
    void SendGameEnd(Engine::Callback<void(const Generated::PlayerGameEndResponse&)> callback) const;
    void SendGameQuit() const;

    // Requests the room's high score, which the server sends as an event.
    void FetchHighScore() const;

    // --- The local player's fight ---

    void SendFireMessage(const Engine::Vector3& destination) const;
    void SendHitMessage(const EntityId& enemy, int damage) const;
    void SendEnemyDeath(const EntityId& enemyId) const;
    // Requests that a dead enemy comes back to life.
    void SendEnemyRespawn(const EntityId& id) const;
    // Reports that an enemy has begun to chase the local player.
    void SendAggroStart(const EntityId& enemyId) const;
    // Sends the position of an enemy that this client controls. Nothing is sent if its id is too long for the
    // record.
    void SendEnemyState(
        const EntityId& entityId, const Entities::Components::TransformComponent& state) const;

    // Reports that an enemy has hit the local player, with the loss of health.
    void SendEnemyHitPlayer(const EntityId& enemyId, float damage) const;
    void SendPlayerDeathMessage(const EntityId& killerEnemyId) const;
    void SendPlayerRespawnMessage() const;

    // --- The server's numbers ---

    // Unknown values are read as Wandering or Common.
    static EnemyMode FromMode(Generated::EnemyMode mode);
    static EnemyType FromType(Generated::EnemyType type);

private:
    void OnFire(const Generated::FireBroadcast& fire);
    void OnEnemy(const Generated::EnemyStatusUpdate& enemy);
    void OnEnemies(const Generated::EnemyStatusState& state);
    void OnStatus(const Generated::EnemyStatusUpdate& status);
    void OnRoute(const Generated::EnemyRouteUpdate& route);
    void OnRoutes(const Generated::EnemyRouteState& state);
    void OnHighScore(const Generated::UpdateRoomHighScore& update);

    Engine::Task<> EndGame(Engine::Callback<void(const Generated::PlayerGameEndResponse&)> callback) const;
};

}
