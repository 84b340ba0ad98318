#pragma once

#include "animation/AimConstraint.h"
#include "animation/TwoBoneConstraint.h"
#include "engine/values/Curve.h"
#include "world/items/WeaponItem.h"

namespace Quenlow::Zimbary::Gameplay::Player {

// Turns an avatar's head, chest and arms to what it aims at.
class PlayerRigging final : public Engine::Component {
public:
    Engine::Handle<Engine::AimConstraint> _headAimConstraint;
    Engine::Handle<Engine::AimConstraint> _chestAimConstraint;
    // For weapons that are held with one hand.
    Engine::Handle<Engine::AimConstraint> _rightShoulderConstraint;
    Engine::Handle<Engine::AimConstraint> _rightArmConstraint;
    // For those that take both.
    Engine::Handle<Engine::AimConstraint> _right2HConstraint;
    Engine::Handle<Engine::TwoBoneConstraint> _left2HConstraint;
    // How the arms come up, over times from 0 to 1.
    Engine::Curve _animationCurve = Engine::Curve::EaseInOut(0, 0, 1, 1);
    // What is aimed at: an object that is active only meanwhile.
    Engine::Handle<Engine::SceneNode> _shooterTarget;

    const Engine::Handle<Engine::SceneNode>& ShooterTarget() const { return _shooterTarget; }

    // A weapon for both hands comes up within so many seconds.
    void StartShooterMode(const ItemSystem::Weapon::WeaponItem& item, float duration);
    void LeaveShooterMode();

    void OnCreated() override { RestArms(); }

private:
    void RestArms();
    void TakeInBothHands(const ItemSystem::Weapon::WeaponItem& item);
    Engine::Routine BlendIn(float duration);

    Engine::RoutineHandle _blend;
};

}
