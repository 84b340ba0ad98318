#pragma once

#include "audio/events/SimpleAudioEventData.h"

// The sounds of sleepwalkers.
namespace Content::Night {

using QLCore::AudioSystem::EventData::SimpleAudioEventData;

// The mumbling of a walking sleepwalker.
void BuildMumbling(SimpleAudioEventData& sound);
// The surprise of a sleepwalker who notices a player.
void BuildHuh(SimpleAudioEventData& sound);
// The swing of a pillow.
void BuildThump(SimpleAudioEventData& sound);
// Water that hits pyjamas.
void BuildWetSlap(SimpleAudioEventData& sound);
// A long yawn, followed by snores.
void BuildYawn(SimpleAudioEventData& sound);

}
