#pragma once

#include "world/items/WeaponItem.h"

// The water weapons with which sleepwalkers are woken.
namespace Content {

using Quenlow::Zimbary::Gameplay::ItemSystem::Weapon::WeaponItem;

void BuildWaterPistol(WeaponItem& item);
// A weapon that fires many weak shots.
void BuildBubbleBlaster(WeaponItem& item);

// Weapons from the store: one sprays everybody in front of it, the other throws water balloons.
void BuildGardenShower(WeaponItem& item);
void BuildBalloonThrower(WeaponItem& item);

}
