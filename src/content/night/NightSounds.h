#pragma once

#include "audio/events/SimpleAudioEventData.h"

// What sleepwalkers are heard by.
namespace Content::Night {

using QLCore::AudioSystem::EventData::SimpleAudioEventData;

// They mumble as they walk, and are surprised to see somebody.
void BuildMumbling(SimpleAudioEventData& sound);
void BuildHuh(SimpleAudioEventData& sound);
// A pillow that is swung, and water that hits pyjamas.
void BuildThump(SimpleAudioEventData& sound);
void BuildWetSlap(SimpleAudioEventData& sound);
// A long yawn, and then snores.
void BuildYawn(SimpleAudioEventData& sound);

}
