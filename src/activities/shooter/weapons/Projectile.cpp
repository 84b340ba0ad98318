#include "activities/shooter/weapons/Projectile.h"

#include "activities/shooter/weapons/ExplosionParticle.h"
#include "engine/tasks/Waits.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Weapon {

using namespace Engine;

namespace {

// Plays the effect and returns its duration in seconds.
float Play(const Handle<ParticleSystem>& effect) {
    if (!effect)
        return 0;
    ExplosionParticle::Restart(*effect);
    return effect->_settings.Duration;
}

}

void Projectile::Setup(float range, int damage, const Vector3& direction, SendHit sendHit, Despawn despawn) {
    _rangeSquared = range * range;
    _damage = damage;
    _sendHit = std::move(sendHit);
    _despawn = std::move(despawn);
    _origin = Transform().Position();
    SendBullet(Normalized(direction));
}

void Projectile::SendBullet(const Vector3& direction) {
    _projectile->SetActive(true);
    _rigidbody->SetKinematic(false);
    _rigidbody->SetDetection(CollisionDetection::Continuous);
    _rigidbody->SetCollides(true);
    _rigidbody->SetVelocity(direction * _speed);
    _collider->SetEnabled(true);
    _isDespawning = false;
}

void Projectile::OnFrame() {
    const Vector3 offset = Transform().Position() - _origin;
    if (!_isDespawning && Dot(offset, offset) >= _rangeSquared)
        OnRangeReached();
}

void Projectile::OnCollided(Collider& other) {
    if (!_isDespawning)
        OnValidCollision(other);
}

void Projectile::OnValidCollision(Collider& other) {
    const auto target = other.Get<IHitable>();
    if (target)
        Hit(*target, HitboxType::Body);
    DeSpawn(Play(target ? _onHitEffect : _onMissEffect)).Forget();
}

void Projectile::OnRangeReached() {
    DeSpawn(Play(_onMissEffect)).Forget();
}

void Projectile::Hit(IHitable& target, HitboxType part) const {
    _sendHit(target, _damage, Transform().Position(), part);
}

Task<> Projectile::DeSpawn(float effectDuration) {
    _isDespawning = true;
    Stop();
    co_await Delay(effectDuration, LifeToken());
    // OnDisabled clears the callback.
    if (_despawn)
        _despawn(*this);
}

void Projectile::Stop() {
    _rigidbody->SetVelocity(Vector3(0));
    _rigidbody->SetDetection(CollisionDetection::Discrete);
    _rigidbody->SetKinematic(true);
    _rigidbody->SetCollides(false);
    _collider->SetEnabled(false);
    _projectile->SetActive(false);
}

void Projectile::OnDisabled() {
    _sendHit = {};
    _despawn = {};
}

}
