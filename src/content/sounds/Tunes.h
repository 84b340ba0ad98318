#pragma once

#include "audio/events/SimpleAudioEventData.h"

// Music for houses and vehicles, which goes on for ever.
namespace Content {

using QLCore::AudioSystem::EventData::SimpleAudioEventData;

void BuildSamba(SimpleAudioEventData& sound);
void BuildLullaby(SimpleAudioEventData& sound);
void BuildSundayDrive(SimpleAudioEventData& sound);
void BuildNightRide(SimpleAudioEventData& sound);

}
