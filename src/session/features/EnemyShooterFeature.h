#pragma once

#include "protocol/enemy.pb.h"
#include "protocol/enemyShooter.pb.h"
#include "session/features/EntityDispatchingFeature.h"
#include "world/entities/components/TransformComponent.h"
#include "world/entities/EnemyState.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Server {

namespace Generated = Gameplay::Server::Generated;

// What the game server says about the enemies that walk a room, and hears about the fight against them.
class EnemyShooterFeature final : public Gameplay::Server::EntityDispatchingFeature {
public:
    using EntityId = Entities::EntityId;

    explicit EnemyShooterFeature(Engine::Ref<Gameplay::Server::IServer> server);

    // Whether there are any in this room.
    Engine::Task<bool> IsMechanicRunning() const;

    // The server's clock, in milliseconds; 0 if the server refuses to tell.
    Engine::Task<std::int64_t> GetEnemyShooterTimestamp() const;

    // --- The local player's round ---

    void SendGameStart() const;
    // The callback gets the reply, and isn't called if there is none.
    void SendGameEnd(Engine::Callback<void(const Generated::PlayerGameEndResponse&)> callback) const;
    void SendGameQuit() const;

    // Asks for the room's record, which the server tells by an event.
    void FetchHighScore() const;

    // --- The local player's fight ---

    void SendFireMessage(const Engine::Vector3& destination) const;
    void SendHitMessage(const EntityId& enemy, int damage) const;
    void SendEnemyDeath(const EntityId& enemyId) const;
    // A dead enemy has lain long enough.
    void SendEnemyRespawn(const EntityId& id) const;
    // An enemy begins to chase the local player.
    void SendAggroStart(const EntityId& enemyId) const;
    // Where an enemy is that this client controls. One whose id is too long for the record is not sent.
    void SendEnemyState(
        const EntityId& entityId, const Entities::Components::TransformComponent& state) const;

    // An enemy has hit the local player, who loses so many points of his health.
    void SendEnemyHitPlayer(const EntityId& enemyId, float damage) const;
    void SendPlayerDeathMessage(const EntityId& killerEnemyId) const;
    void SendPlayerRespawnMessage() const;

    // --- The server's numbers ---

    // What the server does not know counts as wandering, or as common.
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
