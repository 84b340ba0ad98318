/*
 * Turns the zombie's actions into clips, sounds and collider states, using the animator, settings
 * and sounds of the Enemy that owns it. Most calls start something and forget it; only the idle
 * sound is kept in a handler, so that it can be stopped.
 */
#include "activities/shooter/enemies/EnemyClips.h"

#include "activities/shooter/enemies/Enemy.h"
#include "engine/values/Random.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Enemy {

using namespace Engine;
using QLCore::AudioSystem::AudioService;
using Utils::ServiceLocator;
using Clip = ZombieAnimations;

void EnemyClips::SetWalk(bool randomStart) {
    SetColliders(true);
    // A random start keeps zombies that begin together out of step. The call below then sets the
    // speed.
    if (randomStart)
        _enemy._animatorController->PlayClip(Clip::Walk, Random::Shared().Value(), 1);
    _enemy._animatorController->CrossFadeClipSpeed(Clip::Walk, _enemy._config->_walkSpeedAdjust);
}

// Chase calls this in every frame of running, so a sound added here would start again each frame.
void EnemyClips::SetRun() const {
    _enemy._animatorController->CrossFadeClipSpeed(Clip::Run, _enemy._config->_runSpeedAdjust);
}

void EnemyClips::SetAttack() const {
    _enemy._animatorController->CrossFadeClipSpeed(Clip::Attack, _enemy._config->_attackSpeedAdjust);
    PlaySound(_enemy._attackSound);
}

void EnemyClips::SetDeath() {
    SetColliders(false);
    _enemy._animatorController->CrossFadeClipSpeed(Clip::Dying, _enemy._config->_deathSpeedAdjust);
    PlaySound(_enemy._deathSound);
}

void EnemyClips::SetHit(float animationTime) const {
    _enemy._animatorController->CrossFadeClip(Clip::Hit, animationTime);
}

void EnemyClips::SetColliders(bool areEnabled) const {
    // Includes inactive children, so that none keeps the wrong state when it becomes active.
    const auto colliders = _enemy.Node().GetAllInChildren<Collider>(Inactive::Included);
    if (colliders.empty())
        Log::Error("Enemy colliders not found.");
    for (const Handle<Collider>& collider : colliders)
        collider->SetEnabled(areEnabled);
}

void EnemyClips::PlaySound(const Enemy::Sound& sound) const {
    if (sound)
        ServiceLocator::Get<AudioService>()->PlayAudioEffect(*sound, _enemy.Transform());
}

void EnemyClips::StartIdleSound() {
    if (_enemy._idleSound && !_idleHandler)
        _idleHandler =
            ServiceLocator::Get<AudioService>()->PlayAudioEffect(*_enemy._idleSound, _enemy.Transform());
}

void EnemyClips::StopIdleSound() {
    // Called on destruction too, when the audio service may be gone. The handler is cleared in any
    // case, so a second call does nothing.
    const auto audio = ServiceLocator::TryGet<AudioService>();
    if (const auto handler = std::exchange(_idleHandler, nullptr); handler && audio)
        audio->StopAudioEffect(handler);
}

}
