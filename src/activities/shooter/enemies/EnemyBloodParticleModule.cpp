/*
 * Places a burst of blood on the zombie's body and takes it back when it has faded. Both public
 * methods only choose a point and a direction; Spawn then plays a pooled particle system there and
 * leaves ReturnToPool waiting in the background.
 */
#include "activities/shooter/enemies/EnemyBloodParticleModule.h"

#include "engine/tasks/Waits.h"
#include "engine/values/Random.h"
#include "foundation/pools/Pool.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Enemy {

using namespace Engine;
using Utils::Poolable::Pool;

void EnemyBloodParticleModule::SpawnParticleForPosition(
    const Vector3& sourcePosition, CancellationToken cancellationToken) {
    const auto distance = [&](const Handle<SceneNode>& place) {
        return Distance(place->Transform().Position(), sourcePosition);
    };
    const auto nearest = std::ranges::min_element(_particleSpawnPosition, {}, distance);
    // Without any points there is nowhere to start from, and nothing is shown.
    if (nearest == _particleSpawnPosition.end())
        return;
    const Engine::Transform& place = (*nearest)->Transform();
    Spawn(place, sourcePosition - place.Position(), std::move(cancellationToken));
}

void EnemyBloodParticleModule::DisplayRandomBlood(CancellationToken cancellationToken) {
    Random& random = Random::Shared();
    Spawn(random.Pick(_particleSpawnPosition)->Transform(), random.OnUnitSphere(),
        std::move(cancellationToken));
}

void EnemyBloodParticleModule::Spawn(
    const Engine::Transform& place, const Vector3& direction, CancellationToken cancellationToken) {
    const Handle<ParticleSystem> blood =
        Pool::Instantiate(_greenBlood, {place.Node(), place.Position(), LookRotation(direction)});
    // A pooled system may still hold particles from its last use.
    blood->Clear();
    blood->Play();
    // A particle emitted at the very end still lives its full time: 1 second of emission and a
    // lifetime of up to 0.5 need 1.5.
    const float duration = blood->_settings.Duration + blood->_settings.StartLifetime.Maximum;
    ReturnToPool(blood, duration, std::move(cancellationToken)).Forget();
}

Task<> EnemyBloodParticleModule::ReturnToPool(
    Handle<ParticleSystem> particleObject, float duration, CancellationToken cancellationToken) {
    co_await Delay(static_cast<double>(duration), std::move(cancellationToken));
    Pool::Destroy(particleObject);
}

}
