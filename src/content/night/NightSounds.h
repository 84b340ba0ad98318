#pragma once

#include "audio/events/SimpleAudioEventData.h"

// The sounds of sleepwalkers.
namespace Content::Night {

using QLCore::AudioSystem::EventData::SimpleAudioEventData;

// Mumbling while they walk, and surprise when they notice a player.
void BuildMumbling(SimpleAudioEventData& sound);
void BuildHuh(SimpleAudioEventData& sound);
// The swing of a pillow, and water that hits pyjamas.
void BuildThump(SimpleAudioEventData& sound);
void BuildWetSlap(SimpleAudioEventData& sound);
// A long yawn, followed by snores.
void BuildYawn(SimpleAudioEventData& sound);

}
