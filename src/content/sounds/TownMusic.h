#pragma once

#include "assets/AddressableAsset.h"
#include "audio/events/AAudioEventData.h"

// The music of the towns, one tune for each theme. They play for hours, so they are long and quiet.
namespace Content {

using Music = Quenlow::AddressableExtras::AddressableAsset<QLCore::AudioSystem::EventData::AAudioEventData>;

// A sunny afternoon.
Music Promenade();
// The winter evening.
Music WinterWalk();
// The sleepless town.
Music NightWatch();

}
