#pragma once

#include "audio/events/SimpleAudioEventData.h"

// Looping music for houses and vehicles.
namespace Content {

using QLCore::AudioSystem::EventData::SimpleAudioEventData;

void BuildSamba(SimpleAudioEventData& sound);
void BuildLullaby(SimpleAudioEventData& sound);
void BuildSundayDrive(SimpleAudioEventData& sound);
void BuildNightRide(SimpleAudioEventData& sound);

}
