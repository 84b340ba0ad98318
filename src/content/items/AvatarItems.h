#pragma once

#include "activities/jobs/ActivityService.h"
#include "avatar/screens/ColorConfig.h"
#include "player/health/PlayerPowerUp.h"
#include "world/items/ItemService.h"

// The items with which players design their avatars: clothes, hair, walks and colours.
namespace Content {

void BuildAvatarItems(Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& list);
void BuildCustomWalkItems(Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& list);
// Outfits: sets of clothes that are put on together.
void BuildOutfits(Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& list);

// A power-up for players who wear the whole rain outfit: it reduces the damage of each hit by a third.
void BuildRainProtection(Quenlow::Zimbary::Gameplay::Player::PowerUp::PlayerPowerUp& protection);

// The default clothes and the default walk of an avatar.
Quenlow::Zimbary::Gameplay::ItemSystem::ItemList DefaultOutfit();

// The clothes that avatars wear at work.
void BuildWorkClothes(Quenlow::Zimbary::Gameplay::ActivitySystem::ListOfActivitiesOutfits& outfits);

void BuildSkinTones(Quenlow::Zimbary::Gameplay::Avatar::BodyData::ColorConfigList& list);
void BuildHairColors(Quenlow::Zimbary::Gameplay::Avatar::BodyData::ColorConfigList& list);

// The wardrobe slots that may be empty.
void BuildBodySlots(Quenlow::Zimbary::Gameplay::Avatar::BodyData::BodySlotsConfig& slots);

}
