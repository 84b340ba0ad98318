#pragma once

#include "engine/graphics/ParticleSystem.h"
#include "engine/tasks/Task.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Enemy {

// Shows bursts of blood where a zombie is hit. The particles come from a pool and return there, unless the
// token is cancelled first: then they are destroyed with the zombie.
class EnemyBloodParticleModule final : public Engine::Component {
public:
    // Points of the zombie's body from which particles start.
    std::vector<Engine::Handle<Engine::SceneNode>> _particleSpawnPosition;
    // Template of the particles.
    Engine::Handle<Engine::ParticleSystem> _greenBlood;

    // Emits particles from the point of the body that is nearest to sourcePosition, towards it.
    void SpawnParticleForPosition(
        const Engine::Vector3& sourcePosition, Engine::CancellationToken cancellationToken);

    // Emits particles from a random point of the body in a random direction.
    void DisplayRandomBlood(Engine::CancellationToken cancellationToken);

private:
    void Spawn(const Engine::Transform& place, const Engine::Vector3& direction,
        Engine::CancellationToken cancellationToken);
    Engine::Task<> ReturnToPool(Engine::Handle<Engine::ParticleSystem> particleObject, float duration,
        Engine::CancellationToken cancellationToken);
};

}
