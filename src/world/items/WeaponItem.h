#pragma once

#include "world/items/HoldableItem.h"

namespace Quenlow::Zimbary::Gameplay::ItemSystem::Weapon {

// A thing to shoot with.
class WeaponItem final : public Holdables::HoldableItem {
public:
    float Range = 0;
    float Spread = 0;
    float WeaponCooldown = 0;
    int NumberOfBullets = 1;
    int Damage = 0;
    bool IsTwoHanded = false;
    // An additional rotation of the right arm while it aims, in degrees.
    Engine::Vector3 RightHandConstraintOffset;
    // The local position of the target that the left hand reaches for.
    Engine::Vector3 LeftHandTargetPosition;
    // The local rotation of the left hand's target, in degrees.
    Engine::Vector3 LeftHandTargetRotation;
    // The local position of the hint towards which the left elbow points.
    Engine::Vector3 LeftHandHintPosition;
    Engine::Vector3 LeftHandHintRotation;
};

}
