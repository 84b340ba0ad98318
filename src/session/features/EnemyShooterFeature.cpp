#include "session/features/EnemyShooterFeature.h"

#include "net/server/ResponseException.h"
#include "session/features/PoseRecord.h"
#include "session/players/IPlayerService.h"
#include "session/players/IShooterGameService.h"
#include "world/entities/messages/EnemyRouteMessage.h"
#include "world/entities/messages/EnemyStatusMessage.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Server {

using namespace Engine;
using namespace Gameplay::Server;
using Entities::Messages::EnemyRouteMessage;
using Entities::Messages::EnemyStatusMessage;
using Utils::ServiceLocator;

namespace {

std::optional<Entities::EntityId> PlayerOf(const std::string& id) {
    return id.empty() ? std::nullopt : std::optional(Entities::EntityId(id));
}

}

EnemyShooterFeature::EnemyShooterFeature(Ref<IServer> server)
    : EntityDispatchingFeature(std::move(server)) {
    OnRoom(EventKeys::Fire, &EnemyShooterFeature::OnFire);
    OnRoom(EventKeys::EnemyStatusInitial, &EnemyShooterFeature::OnEnemy);
    OnRoom(EventKeys::EnemyStatusState, &EnemyShooterFeature::OnEnemies);
    OnRoom(EventKeys::EnemyStatusUpdate, &EnemyShooterFeature::OnStatus);
    OnRoom(EventKeys::EnemyRouteState, &EnemyShooterFeature::OnRoutes);
    OnRoom(EventKeys::EnemyRouteUpdate, &EnemyShooterFeature::OnRoute);
    // The next room's scene asks for the record before the player is there.
    Feature::OnRoom(EventKeys::UpdateRoomHighScore, &EnemyShooterFeature::OnHighScore);
}

// --- What the server says ---

void EnemyShooterFeature::OnFire(const Generated::FireBroadcast& fire) {
    const auto& destination = fire.destination();
    ServiceLocator::Get<PlayerSystem::IPlayerService>()->ShowShot(
        DataStructures::UserId(fire.senderuserid()), {destination.x(), destination.y(), destination.z()});
}

void EnemyShooterFeature::OnEnemy(const Generated::EnemyStatusUpdate& enemy) {
    if (const auto service = ServiceLocator::TryGet<IShooterGameService>()) {
        service
            ->Create(EntityId(enemy.entityid()), FromMode(enemy.mode()), enemy.health(),
                PlayerOf(enemy.controlledby()), FromType(enemy.type()))
            .Forget();
    }
}

void EnemyShooterFeature::OnEnemies(const Generated::EnemyStatusState& state) {
    for (const auto& enemy : state.entities())
        OnEnemy(enemy);
}

void EnemyShooterFeature::OnStatus(const Generated::EnemyStatusUpdate& status) {
    Dispatch<EnemyStatusMessage>(EntityId(status.entityid()), FromMode(status.mode()), status.health(),
        PlayerOf(status.controlledby()), FromType(status.type()));
}

void EnemyShooterFeature::OnRoute(const Generated::EnemyRouteUpdate& route) {
    Dispatch<EnemyRouteMessage>(
        EntityId(route.entityid()), route.id(), route.startingtickat(), PlayerOf(route.targetplayer()));
}

void EnemyShooterFeature::OnRoutes(const Generated::EnemyRouteState& state) {
    for (const auto& route : state.entities())
        OnRoute(route);
}

void EnemyShooterFeature::OnHighScore(const Generated::UpdateRoomHighScore& update) {
    if (const auto service = ServiceLocator::TryGet<IShooterGameService>())
        service->ReceiveHighScore(update);
}

EnemyMode EnemyShooterFeature::FromMode(Generated::EnemyMode mode) {
    switch (mode) {
    case Generated::AGGRAVATED:
        return EnemyMode::Aggro;
    case Generated::RESPAWNING:
        return EnemyMode::Death;
    default:
        return EnemyMode::Wandering;
    }
}

EnemyType EnemyShooterFeature::FromType(Generated::EnemyType type) {
    return type == Generated::ELITE_ZOMBIE ? EnemyType::Elite : EnemyType::Common;
}

// --- Questions ---

Task<bool> EnemyShooterFeature::IsMechanicRunning() const {
    const auto response = co_await _server->SendRoomRequest<Generated::IsRunningEnemyShooterResponse>(
        EventKeys::IsRunningEnemyShooter, Generated::IsRunningEnemyShooterRequest());
    co_return response.isrunningenemyshooter();
}

Task<std::int64_t> EnemyShooterFeature::GetEnemyShooterTimestamp() const {
    try {
        const auto response = co_await _server->SendRoomRequest<Generated::GetShooterTimestampResponse>(
            EventKeys::GetShooterTimestamp, Generated::GetShooterTimestampRequest());
        co_return response.timestamp();
    } catch (const ResponseException<Generated::GetShooterTimestampResponse>&) {
        co_return 0;
    }
}

// --- The round ---

void EnemyShooterFeature::SendGameStart() const {
    SendToRoom(EventKeys::PlayerGameStart, Generated::PlayerGameStart());
}

void EnemyShooterFeature::SendGameEnd(
    Callback<void(const Generated::PlayerGameEndResponse&)> callback) const {
    EndGame(std::move(callback)).Forget();
}

Task<> EnemyShooterFeature::EndGame(Callback<void(const Generated::PlayerGameEndResponse&)> callback) const {
    const auto response = co_await _server->SendRoomRequest<Generated::PlayerGameEndResponse>(
        EventKeys::PlayerGameEnd, Generated::PlayerGameEndRequest());
    if (callback)
        callback(response);
}

void EnemyShooterFeature::SendGameQuit() const {
    SendToRoom(EventKeys::PlayerGameQuitRequest, Generated::PlayerGameQuitRequest());
}

void EnemyShooterFeature::FetchHighScore() const {
    SendToRoom(EventKeys::FetchEnemyShooterHighScoreRequest, Generated::FetchEnemyShooterHighScoreRequest());
}

// --- The fight ---

void EnemyShooterFeature::SendFireMessage(const Vector3& destination) const {
    Generated::FireMessage message;
    message.mutable_destination()->set_x(destination.x);
    message.mutable_destination()->set_y(destination.y);
    message.mutable_destination()->set_z(destination.z);
    SendToRoom(EventKeys::Fire, message);
}

void EnemyShooterFeature::SendHitMessage(const EntityId& enemy, int damage) const {
    Generated::PlayerHitEnemyMessage message;
    message.set_enemyid(enemy.ToString());
    message.set_damage(static_cast<float>(damage));
    SendToRoom(EventKeys::PlayerHitEnemyMessage, message);
}

void EnemyShooterFeature::SendEnemyDeath(const EntityId& enemyId) const {
    Generated::EnemyDeathMessage message;
    message.set_enemyid(enemyId.ToString());
    SendToRoom(EventKeys::EnemyDeathMessage, message);
}

void EnemyShooterFeature::SendEnemyRespawn(const EntityId& id) const {
    Generated::EnemyRespawnMessage message;
    message.set_enemyid(id.ToString());
    SendToRoom(EventKeys::EnemyRespawnMessage, message);
}

void EnemyShooterFeature::SendAggroStart(const EntityId& enemyId) const {
    Generated::EnemyAggroStart message;
    message.set_enemyid(enemyId.ToString());
    SendToRoom(EventKeys::EnemyAggroStart, message);
}

void EnemyShooterFeature::SendEnemyState(
    const EntityId& entityId, const Entities::Components::TransformComponent& state) const {
    // The length of the id is stored in one byte.
    constexpr std::size_t LongestId = 255;
    if (const auto record = ServerBehaviour::PoseRecord::Of(entityId, state, LongestId))
        _server->SendRoomMessage(EventKeys::EnemyPosition, *record, Delivery::Unreliable);
}

void EnemyShooterFeature::SendEnemyHitPlayer(const EntityId& enemyId, float damage) const {
    Generated::EnemyHitPlayerMessage message;
    message.set_enemyid(enemyId.ToString());
    message.set_damage(damage);
    SendToRoom(EventKeys::EnemyHitPlayerMessage, message);
}

void EnemyShooterFeature::SendPlayerDeathMessage(const EntityId& killerEnemyId) const {
    Generated::PlayerDeathMessage message;
    message.set_killerenemyid(killerEnemyId.ToString());
    SendToRoom(EventKeys::PlayerDeathMessage, message);
}

void EnemyShooterFeature::SendPlayerRespawnMessage() const {
    _server->SendRoomMessage(EventKeys::PlayerRespawn, {}, Delivery::Reliable);
}

}
