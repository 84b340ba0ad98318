#pragma once

#include "engine/graphics/ParticleSystem.h"
#include "engine/tasks/Task.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Enemy {

// Bursts of drops where a zombie is hit. They come from a pool, and go back there unless the token is
// cancelled before: then they go with the zombie.
class EnemyBloodParticleModule final : public Engine::Component {
public:
    // On the zombie's body.
    std::vector<Engine::Handle<Engine::SceneNode>> _particleSpawnPosition;
    // A template.
    Engine::Handle<Engine::ParticleSystem> _greenBlood;

    // From the nearest place on the body towards this one.
    void SpawnParticleForPosition(
        const Engine::Vector3& sourcePosition, Engine::CancellationToken cancellationToken);

    // From anywhere to anywhere.
    void DisplayRandomBlood(Engine::CancellationToken cancellationToken);

private:
    void Spawn(const Engine::Transform& place, const Engine::Vector3& direction,
        Engine::CancellationToken cancellationToken);
    Engine::Task<> ReturnToPool(Engine::Handle<Engine::ParticleSystem> particleObject, float duration,
        Engine::CancellationToken cancellationToken);
};

}
