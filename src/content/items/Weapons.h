#pragma once

#include "world/items/WeaponItem.h"

// The water weapons with which sleepwalkers are woken.
namespace Content {

using Quenlow::Zimbary::Gameplay::ItemSystem::Weapon::WeaponItem;

void BuildWaterPistol(WeaponItem& item);
// A weapon that fires many weak shots.
void BuildBubbleBlaster(WeaponItem& item);

// A weapon from the store that sprays everybody in front of it.
void BuildGardenShower(WeaponItem& item);
// A weapon from the store that throws water balloons.
void BuildBalloonThrower(WeaponItem& item);

}
