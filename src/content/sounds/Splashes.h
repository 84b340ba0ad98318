#pragma once

#include "audio/events/SimpleAudioEventData.h"

// The sounds of the water weapons.
namespace Content {

using QLCore::AudioSystem::EventData::SimpleAudioEventData;

// The shot of a jet of water.
void BuildSquirt(SimpleAudioEventData& sound);
// The shot of a soap bubble.
void BuildBlub(SimpleAudioEventData& sound);
// The shot of a shower.
void BuildGush(SimpleAudioEventData& sound);
// A water balloon that leaves its tube.
void BuildPlop(SimpleAudioEventData& sound);
// A water balloon that bursts.
void BuildSplash(SimpleAudioEventData& sound);

}
