#pragma once

#include "engine/graphics/ParticleSystem.h"
#include "physics/Rigidbody.h"
#include "player/shooter/IHitable.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Weapon {

// A projectile that flies until it collides or has reached the weapon's range. Guns take it from a pool. Once
// launched, it does not depend on its gun.
class Projectile : public Engine::Component {
public:
    using SendHit = Engine::Callback<void(IHitable&, int damage, const Engine::Vector3&, HitboxType)>;
    using Despawn = Engine::Callback<void(Projectile&)>;

    // In units per second.
    float _speed = 10;
    // The visible part.
    Engine::Handle<Engine::SceneNode> _projectile;
    Engine::Handle<Engine::Rigidbody> _rigidbody;
    Engine::Handle<Engine::Collider> _collider;
    // Effects of a hit on a target, and of a hit on anything else or the end of the range. May be none.
    Engine::Handle<Engine::ParticleSystem> _onHitEffect;
    Engine::Handle<Engine::ParticleSystem> _onMissEffect;

    // Launches the projectile from its current position. `despawn` is called when its effects are over.
    void Setup(float range, int damage, const Engine::Vector3& direction, SendHit sendHit, Despawn despawn);

    // Returns effects that were taken from pools.
    virtual void Dispose() {}

    void OnFrame() override;
    void OnCollided(Engine::Collider& other) override;
    void OnDisabled() override;

protected:
    virtual void OnValidCollision(Engine::Collider& other);
    virtual void OnRangeReached();

    void Hit(IHitable& target, HitboxType part) const;

    // Stops the projectile, and calls the despawn callback after effectDuration seconds.
    Engine::Task<> DeSpawn(float effectDuration);

private:
    void SendBullet(const Engine::Vector3& direction);
    void Stop();

    SendHit _sendHit;
    Despawn _despawn;
    float _rangeSquared = 0;
    Engine::Vector3 _origin{0};
    int _damage = 0;
    bool _isDespawning = true;
};

}
