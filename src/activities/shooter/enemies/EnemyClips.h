#pragma once

#include "audio/AudioService.h"
#include "engine/physics/Collider.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Enemy {

class Enemy;

// What is seen and heard of a zombie's actions: plays its clips with their sounds. Only a zombie that stands
// can be touched.
class EnemyClips {
public:
    explicit EnemyClips(const Enemy& enemy)
        : _enemy(enemy) {}

    // Optionally walks from a random moment of the clip.
    void SetWalk(bool randomStart);
    void SetRun() const;
    void SetAttack() const;
    void SetDeath();
    // Plays the clip of a hit so that it lasts animationTime seconds.
    void SetHit(float animationTime) const;

    void PlaySound(const Engine::Ref<QLCore::AudioSystem::EventData::AAudioEventData>& sound) const;

    // The sound of a zombie that is up.
    void StartIdleSound();
    void StopIdleSound();

private:
    void SetColliders(bool areEnabled) const;

    const Enemy& _enemy;
    QLCore::AudioSystem::AudioService::Handler _idleHandler;
};

}
