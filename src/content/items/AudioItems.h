#pragma once

#include "world/items/AudioItem.h"
#include "world/items/ItemService.h"

// What houses and vehicles can let everybody hear.
namespace Content {

using Quenlow::Zimbary::Gameplay::ItemSystem::Audio::AudioItem;

void BuildDoorbell(AudioItem& item);
void BuildHornItem(AudioItem& item);
void BuildSmallHornItem(AudioItem& item);

// Music for a house.
void BuildHouseWaltz(AudioItem& item);
void BuildHouseSamba(AudioItem& item);

void BuildAudioItems(Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& list);

}
