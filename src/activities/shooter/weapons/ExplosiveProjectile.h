#pragma once

#include "activities/shooter/weapons/ExplosionParticle.h"
#include "activities/shooter/weapons/Projectile.h"
#include "engine/scene/Layers.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Weapon {

// A projectile that explodes where its flight ends, and hits all enemies around.
class ExplosiveProjectile final : public Projectile {
public:
    // Radius of the explosion and scale of its effect.
    int _explosionRange = 5;
    // May be none.
    Engine::Handle<ExplosionParticle> _explosionEffect;
    Engine::LayerMask _explosionTargets = Engine::LayerMask::All();

    void Dispose() override;

protected:
    void OnValidCollision(Engine::Collider&) override { CheckForHits(); }

    void OnRangeReached() override { CheckForHits(); }

private:
    void CheckForHits();
    // Returns the duration of the effect in seconds.
    float PlayExplosion();

    Engine::Handle<ExplosionParticle> _explosion;
    std::array<Engine::Handle<Engine::Collider>, 10> _results;
};

}
