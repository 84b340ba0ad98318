#pragma once

#include "audio/events/SimpleAudioEventData.h"

// The sounds of the water weapons.
namespace Content {

using QLCore::AudioSystem::EventData::SimpleAudioEventData;

// Shots: a jet of water, a soap bubble, a shower, and a balloon that leaves its tube.
void BuildSquirt(SimpleAudioEventData& sound);
void BuildBlub(SimpleAudioEventData& sound);
void BuildGush(SimpleAudioEventData& sound);
void BuildPlop(SimpleAudioEventData& sound);
// A water balloon that bursts.
void BuildSplash(SimpleAudioEventData& sound);

}
