#pragma once

#include "world/items/WeaponItem.h"

// What the sleepless are woken with: water, in several ways.
namespace Content {

using Quenlow::Zimbary::Gameplay::ItemSystem::Weapon::WeaponItem;

void BuildWaterPistol(WeaponItem& item);
// Many small shots.
void BuildBubbleBlaster(WeaponItem& item);

// From the store: one wets everybody in front of it, the other throws balloons that burst.
void BuildGardenShower(WeaponItem& item);
void BuildBalloonThrower(WeaponItem& item);

}
