#pragma once

#include "assets/AddressableAsset.h"
#include "audio/AudioServiceSettings.h"
#include "audio/events/SequencedAudioEvent.h"
#include "audio/events/SimpleAudioEventData.h"

namespace Content {

using QLCore::AudioSystem::EventData::SimpleAudioEventData;

using QLCore::AudioSystem::EventData::ACommonAudioEventData;

// Lets a sound come from its place: at its full volume up to the one distance, unheard from the other on.
void StandInWorld(ACommonAudioEventData& sound, float near, float far);

void BuildAudioSettings(QLCore::AudioSystem::AudioServiceSettings& settings);

// A button, something that appears, and good news.
void BuildClick(SimpleAudioEventData& sound);
void BuildPop(SimpleAudioEventData& sound);
void BuildChime(SimpleAudioEventData& sound);
// Something is done.
void BuildFanfare(SimpleAudioEventData& sound);

// Heard from where they come from: an awning that rolls, a gate, a jump from one place to another.
void BuildRattle(SimpleAudioEventData& sound);
void BuildCreak(SimpleAudioEventData& sound);
void BuildWhoosh(SimpleAudioEventData& sound);
// Something large comes down softly.
void BuildPuff(SimpleAudioEventData& sound);
// Lamps that go on: each has the next note.
void BuildLampNotes(Quenlow::Zimbary::Gameplay::Audio::SequencedAudioEvent& notes);

// Of feet on the ground.
struct Footfalls {
    Footfalls();

    Engine::Ref<Engine::AudioClip> Jump;
    Engine::Ref<Engine::AudioClip> Landing;
    // Each a little different.
    std::vector<Engine::Ref<Engine::AudioClip>> Steps;
};

// At somebody's door.
void BuildDingDong(SimpleAudioEventData& sound);

// These go on for ever: a fountain, a fire, wind with birds, what a gramophone plays, and somebody with a
// guitar.
void BuildMurmur(SimpleAudioEventData& sound);
void BuildCrackle(SimpleAudioEventData& sound);
void BuildBreeze(SimpleAudioEventData& sound);
void BuildWaltz(SimpleAudioEventData& sound);
void BuildStrumming(SimpleAudioEventData& sound);

// Of cars: an engine that runs on, tyres that slide, and horns.
void BuildEngine(SimpleAudioEventData& sound);
void BuildSqueal(SimpleAudioEventData& sound);
void BuildHorn(SimpleAudioEventData& sound);
void BuildSmallHorn(SimpleAudioEventData& sound);

// The music of the square: a quiet walk, over and over.
Quenlow::AddressableExtras::AddressableAsset<QLCore::AudioSystem::EventData::AAudioEventData> Promenade();
// That of a winter evening.
Quenlow::AddressableExtras::AddressableAsset<QLCore::AudioSystem::EventData::AAudioEventData> WinterWalk();
// That of the sleepless town.
Quenlow::AddressableExtras::AddressableAsset<QLCore::AudioSystem::EventData::AAudioEventData> NightWatch();

}
