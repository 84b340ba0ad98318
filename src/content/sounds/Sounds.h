#pragma once

#include "audio/AudioServiceSettings.h"
#include "audio/events/SequencedAudioEvent.h"
#include "audio/events/SimpleAudioEventData.h"

namespace Content {

using QLCore::AudioSystem::EventData::SimpleAudioEventData;

using QLCore::AudioSystem::EventData::ACommonAudioEventData;

// Makes a sound spatial: full volume up to the distance `near`, falling to silence at `far`.
void MakeSpatial(ACommonAudioEventData& sound, float near, float far);

void BuildAudioSettings(QLCore::AudioSystem::AudioServiceSettings& settings);

// The click of a button.
void BuildClick(SimpleAudioEventData& sound);
// The interface's sound for a thing that appears.
void BuildPop(SimpleAudioEventData& sound);
// The interface's sound for good news.
void BuildChime(SimpleAudioEventData& sound);
// The interface's sound for what it refuses.
void BuildRefusal(SimpleAudioEventData& sound);
// Something that has become ready.
void BuildDing(SimpleAudioEventData& sound);
// The bell at the end of a round or a shift.
void BuildClosingBell(SimpleAudioEventData& sound);
// A completed task.
void BuildFanfare(SimpleAudioEventData& sound);

// The spatial sound of an awning that rolls.
void BuildRattle(SimpleAudioEventData& sound);
// The spatial sound of a gate.
void BuildCreak(SimpleAudioEventData& sound);
// The sound of a teleport.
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

// A player who is hit.
void BuildOuch(SimpleAudioEventData& sound);
// A player who falls asleep.
void BuildDozing(SimpleAudioEventData& sound);

// A doorbell.
void BuildDingDong(SimpleAudioEventData& sound);

// The sound of a coffee machine at work.
void BuildGurgle(SimpleAudioEventData& sound);
// The looping sound of a fountain.
void BuildMurmur(SimpleAudioEventData& sound);
// The looping sound of a fire.
void BuildCrackle(SimpleAudioEventData& sound);
// The looping sound of wind.
void BuildBreeze(SimpleAudioEventData& sound);
// The looping sound of distant birds.
void BuildBirds(SimpleAudioEventData& sound);
// The looping sound of a strummed guitar.
void BuildStrumming(SimpleAudioEventData& sound);

// A car's running engine.
void BuildEngine(SimpleAudioEventData& sound);
// A car's sliding tyres.
void BuildSqueal(SimpleAudioEventData& sound);
// A car's horn.
void BuildHorn(SimpleAudioEventData& sound);
void BuildSmallHorn(SimpleAudioEventData& sound);

}
