#pragma once

#include "animation/AimConstraint.h"
#include "animation/TwoBoneConstraint.h"
#include "engine/values/Curve.h"
#include "world/items/WeaponItem.h"

namespace Quenlow::Zimbary::Gameplay::Player {

// Turns an avatar's head, chest and arms towards the point it aims at.
class PlayerRigging final : public Engine::Component {
public:
    Engine::Handle<Engine::AimConstraint> _headAimConstraint;
    Engine::Handle<Engine::AimConstraint> _chestAimConstraint;
    // For one-handed weapons.
    Engine::Handle<Engine::AimConstraint> _rightShoulderConstraint;
    Engine::Handle<Engine::AimConstraint> _rightArmConstraint;
    // For two-handed weapons.
    Engine::Handle<Engine::AimConstraint> _right2HConstraint;
    Engine::Handle<Engine::TwoBoneConstraint> _left2HConstraint;
    // The weight of the constraints while the arms are raised, over times from 0 to 1.
    Engine::Curve _animationCurve = Engine::Curve::EaseInOut(0, 0, 1, 1);
    // The point that is aimed at: an object that is active only in shooter mode.
    Engine::Handle<Engine::SceneNode> _shooterTarget;

    const Engine::Handle<Engine::SceneNode>& ShooterTarget() const { return _shooterTarget; }

    // Raises a two-handed weapon within this duration, in seconds; a one-handed one at once.
    void StartShooterMode(const ItemSystem::Weapon::WeaponItem& item, float duration);
    void LeaveShooterMode();

    void OnCreated() override { ReleaseConstraints(); }

private:
    void ReleaseConstraints();
    void PlaceHands(const ItemSystem::Weapon::WeaponItem& item);
    Engine::Routine BlendIn(float duration);

    Engine::RoutineHandle _blend;
};

}
