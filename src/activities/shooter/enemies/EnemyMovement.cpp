#include "activities/shooter/enemies/EnemyMovement.h"

#include "activities/shooter/enemies/Enemy.h"
#include "engine/core/Clock.h"
#include "navigation/NavigationAgent.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Enemy {

using namespace Engine;

void EnemyMovement::RunTo(const Vector3& target) const {
    _enemy._agent->SetEnabled(true);
    _enemy._agent->SetStopped(false);
    _enemy._agent->SetDestination(target);
}

void EnemyMovement::Stop() const {
    _enemy._agent->SetEnabled(true);
    _enemy._agent->SetStopped(true);
}

void EnemyMovement::LeaveGround() const {
    _enemy._agent->SetEnabled(false);
}

void EnemyMovement::PutAt(const Vector3& position) const {
    // An enabled agent would move the zombie back to where it was.
    const bool isAgentOn = _enemy._agent->IsEnabled();
    _enemy._agent->SetEnabled(false);
    _enemy.Transform().SetPosition(position);
    _enemy._agent->SetEnabled(isAgentOn);
}

void EnemyMovement::TurnTo(const Vector3& offset) const {
    // The zombie stays upright, however high the player jumps.
    const Vector3 direction(offset.x, 0, offset.z);
    // Shorter offsets have no reliable direction.
    constexpr float MinimalLength = 1e-4f;
    if (Length(direction) < MinimalLength)
        return;
    const float part = _enemy._config->_angularSpeed * Clock::FrameDuration();
    _enemy.Transform().SetRotation(Slerp(_enemy.Transform().Rotation(), LookRotation(direction), part));
}

}
