#pragma once

#include "engine/graphics/ParticleSystem.h"
#include "physics/Rigidbody.h"
#include "player/shooter/IHitable.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Weapon {

// Something that flies out of a gun, until it runs into something or has come as far as the weapon reaches.
// It goes its way without the gun. Guns take it from a pool.
class Projectile : public Engine::Component {
public:
    using SendHit = Engine::Callback<void(IHitable&, int damage, const Engine::Vector3&, HitboxType)>;
    using Despawn = Engine::Callback<void(Projectile&)>;

    // In units a second.
    float _speed = 10;
    // What is seen of it.
    Engine::Handle<Engine::SceneNode> _projectile;
    Engine::Handle<Engine::Rigidbody> _rigidbody;
    Engine::Handle<Engine::Collider> _collider;
    // On a target, and on anything else or at the end of its way; may be none.
    Engine::Handle<Engine::ParticleSystem> _onHitEffect;
    Engine::Handle<Engine::ParticleSystem> _onMissEffect;

    // Sends it off from where it is. The second callback takes it back once its effects are over.
    void Setup(float range, int damage, const Engine::Vector3& direction, SendHit sendHit, Despawn despawn);

    // Gives back what it has taken from pools.
    virtual void Dispose() {}

    void OnFrame() override;
    void OnCollided(Engine::Collider& other) override;
    void OnDisabled() override;

protected:
    virtual void OnValidCollision(Engine::Collider& other);
    virtual void OnRangeReached();

    void Hit(IHitable& target, HitboxType part) const;

    // Stops it; it is taken back after so many seconds.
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
