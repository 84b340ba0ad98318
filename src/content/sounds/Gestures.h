#pragma once

#include "audio/events/SimpleAudioEventData.h"
#include "engine/audio/AudioClip.h"

// What is heard while somebody waves or dances, or when he says an emoji. It takes a moment to be made, and
// no thread in particular.
namespace Content {

Engine::SoundData ComposeHello();
Engine::SoundData ComposeClaps();
Engine::SoundData ComposeLaugh();
Engine::SoundData ComposeHey();
Engine::SoundData ComposeBow();
Engine::SoundData ComposeCheer();
Engine::SoundData ComposeHm();
Engine::SoundData ComposeFanfare();
Engine::SoundData ComposeKiss();
Engine::SoundData ComposeSigh();
Engine::SoundData ComposeGasp();
Engine::SoundData ComposeRaspberry();

// A few bars to begin a dance with.
Engine::SoundData ComposeTwist();
Engine::SoundData ComposeDisco();
Engine::SoundData ComposeSway();

// Heard from where the gesture is seen.
Engine::Ref<QLCore::AudioSystem::EventData::SimpleAudioEventData> MakeGestureSound(Engine::SoundData sound);

}
