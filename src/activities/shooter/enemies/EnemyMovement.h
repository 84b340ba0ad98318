#pragma once

#include "engine/values/Math.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Enemy {

class Enemy;

// Moves a zombie: its navigation agent runs around obstacles, and without the agent it can be put anywhere.
class EnemyMovement {
public:
    explicit EnemyMovement(Enemy& enemy)
        : _enemy(enemy) {}

    void RunTo(const Engine::Vector3& target) const;
    // Stops the navigation agent until the next RunTo. The agent is enabled, and keeps the zombie on the
    // ground.
    void Stop() const;
    // Disables the navigation agent, so that it no longer keeps the zombie on the ground.
    void LeaveGround() const;
    void PutAt(const Engine::Vector3& position) const;

    // Turns towards a point at this offset, as far as it gets within a frame.
    void TurnTo(const Engine::Vector3& offset) const;

private:
    Enemy& _enemy;
};

}
