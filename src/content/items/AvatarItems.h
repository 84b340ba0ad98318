#pragma once

#include "activities/jobs/ActivityService.h"
#include "avatar/screens/ColorConfig.h"
#include "player/health/PlayerPowerUp.h"
#include "world/items/ItemService.h"

// What people can choose for themselves: pieces of the wardrobe, ways to walk, and colours.
namespace Content {

void BuildAvatarItems(Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& list);
void BuildCustomWalkItems(Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& list);
// Clothes that one puts on together.
void BuildOutfits(Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& list);

// Who wears everything for the rain feels a third less of each blow.
void BuildRainProtection(Quenlow::Zimbary::Gameplay::Player::PowerUp::PlayerPowerUp& protection);

// What somebody wears who has chosen nothing: also a walk.
Quenlow::Zimbary::Gameplay::ItemSystem::ItemList DefaultOutfit();

// What people wear at work.
void BuildWorkClothes(Quenlow::Zimbary::Gameplay::ActivitySystem::ListOfActivitiesOutfits& outfits);

void BuildSkinTones(Quenlow::Zimbary::Gameplay::Avatar::BodyData::ColorConfigList& list);
void BuildHairColors(Quenlow::Zimbary::Gameplay::Avatar::BodyData::ColorConfigList& list);

// What may be taken off.
void BuildBodySlots(Quenlow::Zimbary::Gameplay::Avatar::BodyData::BodySlotsConfig& slots);

}
