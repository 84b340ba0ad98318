#pragma once

#include "audio/events/SimpleAudioEventData.h"

// What is heard of water that people shoot with.
namespace Content {

using QLCore::AudioSystem::EventData::SimpleAudioEventData;

// Shots: a jet, a soap bubble, a shower, and a balloon that leaves its tube.
void BuildSquirt(SimpleAudioEventData& sound);
void BuildBlub(SimpleAudioEventData& sound);
void BuildGush(SimpleAudioEventData& sound);
void BuildPlop(SimpleAudioEventData& sound);
// A balloon that bursts.
void BuildSplash(SimpleAudioEventData& sound);

}
