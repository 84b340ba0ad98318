#pragma once

#include "activities/shooter/weapons/ExplosionParticle.h"
#include "activities/shooter/weapons/Projectile.h"
#include "engine/scene/Layers.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Weapon {

// Bursts wherever its way ends, and hurts everybody around.
class ExplosiveProjectile final : public Projectile {
public:
    // How far it reaches; the effect is as large.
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
    // Gives the seconds that it takes.
    float PlayExplosion();

    Engine::Handle<ExplosionParticle> _explosion;
    std::array<Engine::Handle<Engine::Collider>, 10> _results;
};

}
