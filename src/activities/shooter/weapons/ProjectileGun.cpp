#include "activities/shooter/weapons/ProjectileGun.h"

#include "activities/shooter/hud/CurrentZone.h"
#include "foundation/pools/Pool.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Weapon {

using namespace Engine;
using Utils::Poolable::Pool;

namespace {

void OnDespawn(Projectile& bullet) {
    bullet.Dispose();
    Pool::Destroy(Handle(bullet));
}

}

void ProjectileGun::FirePressed() {
    SendFire(AimedPoint());
    InstantiateBullet(RayFromBulletSpawnPoint().Direction, {this, &ProjectileGun::SendHit});
}

void ProjectileGun::DisplayFireRemote(const Vector3& destination) {
    InstantiateBullet(destination - BulletSpawnPoint()->Position(), {this, &ProjectileGun::SendRemoteHit});
}

void ProjectileGun::InstantiateBullet(const Vector3& direction, Projectile::SendHit sendHit) {
    Pool::Instantiate(_bullet, {.Position = BulletSpawnPoint()->Position()})
        ->Setup(Item()->Range, Item()->Damage, direction, std::move(sendHit), OnDespawn);
}

void ProjectileGun::SendRemoteHit(
    IHitable& hitable, int damage, const Vector3& contactPoint, HitboxType part) const {
    // A hit outside a round would start one for a player who is only watching.
    if (const auto zone = HUD::CurrentZone(); zone && zone->IsGameRunning())
        SendHit(hitable, damage, contactPoint, part);
}

}
