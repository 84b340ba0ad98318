#pragma once

#include "world/items/AudioItem.h"
#include "world/items/ItemService.h"
#include "world/tags/TagFilter.h"

// What houses, vehicles and avatars can let everybody hear.
namespace Content {

using Quenlow::Zimbary::Gameplay::ItemSystem::Audio::AudioItem;

void BuildDoorbell(AudioItem& item);
void BuildHornItem(AudioItem& item);
void BuildSmallHornItem(AudioItem& item);

// Music.
void BuildHouseWaltz(AudioItem& item);
void BuildHouseSamba(AudioItem& item);
void BuildLullabyItem(AudioItem& item);
void BuildSundayDriveItem(AudioItem& item);
void BuildNightRideItem(AudioItem& item);

// Lets only music through.
void BuildMusicFilter(Quenlow::Zimbary::Gameplay::TagSystem::TagFilter& filter);

void BuildAudioItems(Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& list);

}
