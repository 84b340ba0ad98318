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
    // The positions and rotations of the hands on the weapon.
    Engine::Vector3 RightHandConstraintOffset;
    Engine::Vector3 LeftHandTargetPosition;
    Engine::Vector3 LeftHandTargetRotation;
    Engine::Vector3 LeftHandHintPosition;
    Engine::Vector3 LeftHandHintRotation;
};

}
