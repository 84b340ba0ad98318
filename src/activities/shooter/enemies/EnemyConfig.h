#pragma once

#include "engine/scene/DataAsset.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Enemy {

// How strong, fast and stubborn a kind of zombie is. Distances are in units, times in seconds.
class EnemyConfig final : public Engine::DataAsset {
public:
    float _maxHealth = 100;
    // From the local player's kill to when it gets up.
    float _respawnCooldown = 5;

    // How fast it turns; 1 is slow.
    float _angularSpeed = 3;
    // On its route.
    float _linearSpeed = 0.2f;
    // On the chase.
    float _aggroSpeed = 3.5f;
    float _aggroAcceleration = 8;

    // Points of a player's health.
    float _damage = 10;
    float _attackCooldown = 1.5f;
    // So near it stops to strike.
    float _attackDistance = 2;
    // So near a wandering one notices the player.
    float _aggroDistance = 10;
    // So near a blow hits him.
    float _attackRange = 4;

    // For how long hits can stop it altogether, and each point of damage.
    float _maxStaggerTime = 0.75f;
    float _damageWeightToStaggerSeconds = 0.025f;
    // From the beginning of one stagger to when hits count for the next.
    float _timeToAllowNextStagger = 0.2f;
    // Less than this does not stop it.
    float _staggerThreshold = 0.25f;

    // How fast its clips play.
    float _walkSpeedAdjust = 1;
    float _runSpeedAdjust = 1;
    float _attackSpeedAdjust = 1;
    float _deathSpeedAdjust = 1;
};

}
