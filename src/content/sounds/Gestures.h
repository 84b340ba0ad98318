#pragma once

#include "audio/events/SimpleAudioEventData.h"
#include "engine/audio/AudioClip.h"

// The sounds of gestures and emojis. Composing one takes a moment; it can be done on any thread.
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

Engine::SoundData ComposeSip();
Engine::SoundData ComposeBite();
Engine::SoundData ComposeClink();

// A few bars of music for each dance, which loop.
Engine::SoundData ComposeTwist();
Engine::SoundData ComposeDisco();
Engine::SoundData ComposeSway();

// Makes the sound event of a gesture, which is heard from the avatar's position.
Engine::Ref<QLCore::AudioSystem::EventData::SimpleAudioEventData> MakeGestureSound(Engine::SoundData sound);
// The same for the music of a dance, which goes on as long as the dance.
Engine::Ref<QLCore::AudioSystem::EventData::SimpleAudioEventData> MakeDanceMusic(Engine::SoundData music);

}
