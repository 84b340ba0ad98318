#pragma once

#include "audio/events/SimpleAudioEventData.h"
#include "engine/audio/AudioClip.h"

// Looping music for houses and vehicles. Composing it takes a moment; it can be done on any thread.
namespace Content {

using QLCore::AudioSystem::EventData::SimpleAudioEventData;

Engine::SoundData ComposeWaltz();
Engine::SoundData ComposeSamba();
Engine::SoundData ComposeLullaby();
Engine::SoundData ComposeSundayDrive();
Engine::SoundData ComposeNightRide();

// Makes the music of a house or vehicle, which is heard on its whole plot and in the street before it.
Engine::Ref<SimpleAudioEventData> MakeTune(Engine::SoundData music);

// The waltz on a gramophone, which is heard only around its table.
void BuildGramophone(SimpleAudioEventData& sound);

}
