#include "activities/shooter/weapons/ExplosiveProjectile.h"

#include "foundation/pools/Pool.h"
#include "physics/Physics.h"
#include "player/shooter/EnemyHitbox.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Weapon {

using namespace Engine;
using Enemy::EnemyHitbox;
using Utils::Poolable::Pool;

void ExplosiveProjectile::CheckForHits() {
    // Only hitboxes are accepted, so that other colliders don't fill up _results.
    const CastFilter targets{.Layers = _explosionTargets,
        .Triggers = Triggers::Included,
        .Accepts = [](const Collider& collider) { return bool(collider.Get<EnemyHitbox>()); }};
    const int count = Physics::OverlapSphere(
        Transform().Position(), static_cast<float>(_explosionRange), _results, targets);
    for (const Handle<Collider>& collider : std::span(_results).first(static_cast<std::size_t>(count)))
        Hit(*collider->Get<EnemyHitbox>()->Enemy(), HitboxType::Body);
    DeSpawn(PlayExplosion()).Forget();
}

float ExplosiveProjectile::PlayExplosion() {
    if (!_explosionEffect)
        return 0;
    _explosion = Pool::Instantiate(_explosionEffect, {.Position = _projectile->Transform().Position()});
    _explosion->Transform().SetLocalScale(Vector3(static_cast<float>(_explosionRange)));
    return static_cast<float>(_explosion->Duration());
}

void ExplosiveProjectile::Dispose() {
    if (const auto explosion = std::exchange(_explosion, nullptr))
        Pool::Destroy(explosion);
}

}
