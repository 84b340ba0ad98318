#include "session/features/EnemyShooterFeature.h"

#include "protocol/enemyShooter.pb.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Server {

using namespace Engine;
using namespace Gameplay::Server;

EnemyShooterFeature::EnemyShooterFeature(Ref<IServer> server)
    : Feature(std::move(server)) {}

Task<bool> EnemyShooterFeature::IsMechanicRunning() const {
    const auto response = co_await _server->SendRoomRequest<Generated::IsRunningEnemyShooterResponse>(
        EventKeys::IsRunningEnemyShooter, Generated::IsRunningEnemyShooterRequest());
    co_return response.isrunningenemyshooter();
}

void EnemyShooterFeature::SendEnemyHitPlayer(const Entities::EntityId& enemyId, float damage) const {
    Generated::EnemyHitPlayerMessage message;
    message.set_enemyid(enemyId.ToString());
    message.set_damage(damage);
    SendToRoom(EventKeys::EnemyHitPlayerMessage, message);
}

void EnemyShooterFeature::SendPlayerDeathMessage(const Entities::EntityId& killerEnemyId) const {
    Generated::PlayerDeathMessage message;
    message.set_killerenemyid(killerEnemyId.ToString());
    SendToRoom(EventKeys::PlayerDeathMessage, message);
}

void EnemyShooterFeature::SendPlayerRespawnMessage() const {
    _server->SendRoomMessage(EventKeys::PlayerRespawn, {}, Delivery::Reliable);
}

}
