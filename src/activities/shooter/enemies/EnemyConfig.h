#pragma once

#include "engine/scene/DataAsset.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Enemy {

// Strength and speed of a kind of zombie. Distances are in units, times in seconds.
class EnemyConfig final : public Engine::DataAsset {
public:
    float _maxHealth = 100;
    // Time from the local player's kill until the zombie may get up.
    float _respawnCooldown = 5;

    // How fast the zombie turns: the share of the remaining angle per second.
    float _angularSpeed = 3;
    // Speed on the route.
    float _linearSpeed = 0.2f;
    // Speed and acceleration in a chase.
    float _aggroSpeed = 3.5f;
    float _aggroAcceleration = 8;

    // The damage of a blow, in points of the player's health.
    float _damage = 10;
    float _attackCooldown = 1.5f;
    // Distance at which a chasing zombie stops to attack.
    float _attackDistance = 2;
    // Distance at which a wandering zombie notices the player.
    float _aggroDistance = 10;
    // Distance up to which a blow hurts the player.
    float _attackRange = 4;

    // The longest stagger.
    float _maxStaggerTime = 0.75f;
    // The stagger time for each point of damage.
    float _damageWeightToStaggerSeconds = 0.025f;
    // Time from the beginning of a stagger until hits count for the next one.
    float _timeToAllowNextStagger = 0.2f;
    // A shorter stagger time has no effect.
    float _staggerThreshold = 0.25f;

    // Speeds at which the clips play.
    float _walkSpeedAdjust = 1;
    float _runSpeedAdjust = 1;
    float _attackSpeedAdjust = 1;
    float _deathSpeedAdjust = 1;
};

}
