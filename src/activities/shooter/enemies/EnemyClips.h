#pragma once

#include "audio/AudioService.h"
#include "engine/physics/Collider.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Enemy {

class Enemy;

// Plays a zombie's animation clips and their sounds. The death clip disables its colliders, and the walking
// clip enables them again.
class EnemyClips {
public:
    explicit EnemyClips(const Enemy& enemy)
        : _enemy(enemy) {}

    // Plays the walking clip, optionally from a random moment.
    void SetWalk(bool randomStart);
    void SetRun() const;
    void SetAttack() const;
    void SetDeath();
    // Plays the clip of a hit so that it lasts animationTime seconds.
    void SetHit(float animationTime) const;

    void PlaySound(const Engine::Ref<::QLCore::AudioSystem::EventData::AAudioEventData>& sound) const;

    // Starts the sound that a zombie makes while it is alive, unless it is playing already.
    void StartIdleSound();
    void StopIdleSound();

private:
    void SetColliders(bool areEnabled) const;

    const Enemy& _enemy;
    ::QLCore::AudioSystem::AudioService::Handler _idleHandler;
};

}
