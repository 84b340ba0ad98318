#pragma once

#include "assets/AddressableAsset.h"
#include "audio/AudioServiceSettings.h"
#include "audio/events/SequencedAudioEvent.h"
#include "audio/events/SimpleAudioEventData.h"

namespace Content {

using QLCore::AudioSystem::EventData::SimpleAudioEventData;

using QLCore::AudioSystem::EventData::ACommonAudioEventData;

// Makes a sound spatial: full volume up to the distance `near`, falling to silence at `far`.
void MakeSpatial(ACommonAudioEventData& sound, float near, float far);

void BuildAudioSettings(QLCore::AudioSystem::AudioServiceSettings& settings);

// Sounds of the interface: a button's click, a thing that appears, good news.
void BuildClick(SimpleAudioEventData& sound);
void BuildPop(SimpleAudioEventData& sound);
void BuildChime(SimpleAudioEventData& sound);
// A completed task.
void BuildFanfare(SimpleAudioEventData& sound);

// Spatial sounds of things: an awning that rolls, a gate, a teleport.
void BuildRattle(SimpleAudioEventData& sound);
void BuildCreak(SimpleAudioEventData& sound);
void BuildWhoosh(SimpleAudioEventData& sound);
// A large thing that lands softly.
void BuildPuff(SimpleAudioEventData& sound);
// Lamps that are switched on: each one plays the next note.
void BuildLampNotes(Quenlow::Zimbary::Gameplay::Audio::SequencedAudioEvent& notes);

// The sounds of an avatar's feet.
struct Footfalls {
    Footfalls();

    Engine::Ref<Engine::AudioClip> Jump;
    Engine::Ref<Engine::AudioClip> Landing;
    // Variations of a step.
    std::vector<Engine::Ref<Engine::AudioClip>> Steps;
};

// A doorbell.
void BuildDingDong(SimpleAudioEventData& sound);

// Looping sounds: a fountain, a fire, wind with birds, music from a gramophone, and a strummed guitar.
void BuildMurmur(SimpleAudioEventData& sound);
void BuildCrackle(SimpleAudioEventData& sound);
void BuildBreeze(SimpleAudioEventData& sound);
void BuildWaltz(SimpleAudioEventData& sound);
void BuildStrumming(SimpleAudioEventData& sound);

// Sounds of cars: a running engine, sliding tyres, and horns.
void BuildEngine(SimpleAudioEventData& sound);
void BuildSqueal(SimpleAudioEventData& sound);
void BuildHorn(SimpleAudioEventData& sound);
void BuildSmallHorn(SimpleAudioEventData& sound);

// The music of the square, a quiet loop.
Quenlow::AddressableExtras::AddressableAsset<QLCore::AudioSystem::EventData::AAudioEventData> Promenade();
// The music of the winter evening.
Quenlow::AddressableExtras::AddressableAsset<QLCore::AudioSystem::EventData::AAudioEventData> WinterWalk();
// The music of the sleepless town.
Quenlow::AddressableExtras::AddressableAsset<QLCore::AudioSystem::EventData::AAudioEventData> NightWatch();

}
