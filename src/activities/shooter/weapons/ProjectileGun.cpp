#include "activities/shooter/weapons/ProjectileGun.h"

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
    InstantiateBullet(RayFromBulletSpawnPoint().Direction);
}

void ProjectileGun::DisplayFireRemote(const Vector3& destination) {
    InstantiateBullet(destination - BulletSpawnPoint()->Position());
}

void ProjectileGun::InstantiateBullet(const Vector3& direction) {
    Pool::Instantiate(_bullet, {.Position = BulletSpawnPoint()->Position()})
        ->Setup(Item()->Range, Item()->Damage, direction, {this, &ProjectileGun::SendHit}, OnDespawn);
}

}
