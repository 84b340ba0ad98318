#pragma once

#include "world/items/AudioItem.h"
#include "world/items/ItemService.h"
#include "world/tags/TagFilter.h"

// The items for sounds and music that houses, vehicles and avatars can play to everybody nearby.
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

// A filter that selects the music among the audio items.
void BuildMusicFilter(Quenlow::Zimbary::Gameplay::TagSystem::TagFilter& filter);

void BuildAudioItems(Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& list);

}
