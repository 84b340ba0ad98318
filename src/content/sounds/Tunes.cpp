#include "content/sounds/Tunes.h"

#include "content/sounds/Sounds.h"
#include "content/sounds/Synthesizer.h"

namespace Content {

using Tone = Synthesizer::Tone;

namespace {

// One bar with four beats. The melody has one note for each half beat; 0 holds the previous one.
struct Bar {
    float Bass;
    std::array<float, 3> Chord;
    std::array<float, 8> Melody;
};

// How the bars of a tune are played.
struct Arrangement {
    // The length of a beat in seconds.
    float Beat;
    Tone Lead;
    float LeadVolume;
    // The half beats at which bass, chord and drum play.
    std::vector<int> Bass;
    std::vector<int> Chord;
    std::vector<int> Drum;
    // Whether the chord's notes are played one after the other.
    bool IsArpeggio = false;
};

void AddMelody(Synthesizer& music, Tone lead, float volume, float beat, float start,
    const std::array<float, 8>& melody) {
    const float half = beat / 2;
    for (std::size_t i = 0; i < melody.size(); ++i) {
        if (melody[i] == 0)
            continue;
        std::size_t end = i + 1;
        while (end < melody.size() && melody[end] == 0)
            ++end;
        music.Add({lead, start + static_cast<float>(i) * half, static_cast<float>(end - i) * half, melody[i],
            volume});
    }
}

// Renders the music to a looping sound that is heard up to the distance `far`.
void FinishLoop(SimpleAudioEventData& sound, std::string name, const Synthesizer& music, float far) {
    sound.Clip = Engine::Make<Engine::AudioClip>(music.Data(), name);
    sound.SetName(std::move(name));
    sound.Loop = true;
    sound.Volume = 0.8f;
    MakeSpatial(sound, 5, far);
}

void BuildTune(SimpleAudioEventData& sound, std::string name, const Arrangement& arrangement,
    std::span<const Bar> bars) {
    const float half = arrangement.Beat / 2;
    Synthesizer music(8 * half * static_cast<float>(bars.size()));
    for (std::size_t i = 0; i < bars.size(); ++i) {
        const auto& [bass, chord, melody] = bars[i];
        const float start = 8 * half * static_cast<float>(i);
        const auto at = [&](int place) { return start + static_cast<float>(place) * half; };
        for (const int place : arrangement.Bass)
            music.Add({Tone::Pluck, at(place), 0.7f, place % 4 == 2 ? bass + 7 : bass, 0.17f});
        for (std::size_t stroke = 0; stroke < arrangement.Chord.size(); ++stroke) {
            for (std::size_t note = 0; note < chord.size(); ++note) {
                if (!arrangement.IsArpeggio || stroke % chord.size() == note)
                    music.Add({Tone::Pluck, at(arrangement.Chord[stroke]), 0.5f, chord[note], 0.065f});
            }
        }
        for (const int place : arrangement.Drum) {
            const bool isDeep = place % 4 == 0;
            music.Add({isDeep ? Tone::Pluck : Tone::Noise, at(place), isDeep ? 0.16f : 0.1f,
                isDeep ? 41.0f : 100.0f, isDeep ? 0.3f : 0.1f, isDeep ? -14.0f : 0.0f});
        }
        AddMelody(music, arrangement.Lead, arrangement.LeadVolume, arrangement.Beat, start, melody);
    }
    FinishLoop(sound, std::move(name), music, 18);
}

}

void BuildSamba(SimpleAudioEventData& sound) {
    constexpr float Beat = 0.46f;

    static constexpr std::array<Bar, 8> Bars = {{
        {48, {64, 67, 71}, {79, 0, 76, 0, 0, 74, 0, 76}},
        {48, {64, 67, 71}, {0, 0, 0, 71, 0, 72, 74, 0}},
        {50, {65, 69, 72}, {77, 0, 74, 0, 0, 72, 0, 74}},
        {43, {65, 67, 71}, {0, 0, 0, 69, 0, 71, 72, 0}},
        {52, {62, 67, 71}, {76, 0, 0, 74, 0, 71, 0, 0}},
        {45, {61, 67, 70}, {73, 0, 0, 76, 0, 79, 0, 0}},
        {50, {65, 69, 72}, {77, 0, 76, 0, 74, 0, 72, 0}},
        {43, {65, 67, 71}, {71, 0, 0, 74, 0, 0, 0, 0}},
    }};
    // The half beats at which the chord is played.
    static constexpr std::array<float, 5> Strokes = {0, 1.5f, 3, 5, 6.5f};
    Synthesizer music(4 * Beat * Bars.size());
    for (std::size_t bar = 0; bar < Bars.size(); ++bar) {
        const auto& [bass, chord, melody] = Bars[bar];
        const float start = 4 * Beat * static_cast<float>(bar);
        for (const float beat : {0.0f, 1.5f, 2.0f, 3.5f})
            music.Add({Tone::Pluck, start + beat * Beat, 0.6f, beat < 1.6f ? bass : bass - 5, 0.16f});
        for (const float stroke : Strokes) {
            for (const float pitch : chord)
                music.Add({Tone::Pluck, start + stroke * Beat / 2, 0.35f, pitch, 0.06f});
        }
        AddMelody(music, Tone::Flute, 0.08f, Beat, start, melody);
    }
    FinishLoop(sound, "Samba", music, 16);
}

void BuildLullaby(SimpleAudioEventData& sound) {
    static constexpr std::array<Bar, 8> Bars = {{
        {43, {62, 67, 71}, {74, 0, 0, 71, 0, 0, 67, 0}},
        {40, {59, 64, 67}, {71, 0, 0, 0, 69, 0, 67, 0}},
        {48, {60, 64, 67}, {72, 0, 0, 71, 0, 0, 69, 0}},
        {50, {57, 62, 66}, {69, 0, 0, 0, 0, 0, 0, 0}},
        {43, {62, 67, 71}, {74, 0, 0, 76, 0, 0, 78, 0}},
        {40, {59, 64, 67}, {79, 0, 0, 0, 78, 0, 76, 0}},
        {45, {60, 64, 69}, {76, 0, 74, 0, 72, 0, 69, 0}},
        {43, {62, 67, 71}, {67, 0, 0, 0, 0, 0, 0, 0}},
    }};
    BuildTune(sound, "Lullaby",
        {.Beat = 0.78f,
            .Lead = Tone::Bell,
            .LeadVolume = 0.07f,
            .Bass = {0},
            .Chord = {1, 2, 3, 4, 5, 6},
            .Drum = {},
            .IsArpeggio = true},
        Bars);
}

void BuildSundayDrive(SimpleAudioEventData& sound) {
    static constexpr std::array<Bar, 8> Bars = {{
        {45, {61, 64, 69}, {76, 0, 73, 76, 0, 78, 76, 0}},
        {50, {62, 66, 69}, {74, 0, 74, 73, 0, 71, 69, 0}},
        {45, {61, 64, 69}, {76, 0, 73, 76, 0, 81, 78, 0}},
        {52, {59, 64, 68}, {76, 0, 0, 0, 71, 73, 74, 75}},
        {54, {61, 66, 69}, {76, 0, 73, 69, 0, 73, 76, 0}},
        {50, {62, 66, 69}, {78, 0, 76, 74, 0, 73, 74, 0}},
        {47, {62, 66, 71}, {74, 0, 73, 71, 0, 69, 68, 0}},
        {45, {61, 64, 69}, {69, 0, 0, 0, 0, 0, 0, 0}},
    }};
    BuildTune(sound, "Sunday drive",
        {.Beat = 0.44f,
            .Lead = Tone::Flute,
            .LeadVolume = 0.08f,
            .Bass = {0, 2, 4, 6},
            .Chord = {2, 3, 6, 7},
            .Drum = {0, 2, 4, 5, 6}},
        Bars);
}

void BuildNightRide(SimpleAudioEventData& sound) {
    static constexpr std::array<Bar, 8> Bars = {{
        {40, {59, 64, 67}, {71, 0, 0, 0, 0, 0, 74, 71}},
        {36, {60, 64, 67}, {72, 0, 0, 0, 71, 0, 67, 0}},
        {43, {59, 62, 67}, {71, 0, 0, 0, 0, 0, 69, 67}},
        {38, {57, 62, 66}, {66, 0, 69, 0, 74, 0, 0, 0}},
        {40, {59, 64, 67}, {76, 0, 0, 0, 0, 0, 74, 71}},
        {36, {60, 64, 67}, {79, 0, 0, 0, 78, 0, 76, 0}},
        {45, {60, 64, 69}, {76, 0, 74, 0, 72, 0, 71, 0}},
        {47, {57, 63, 66}, {71, 0, 0, 0, 0, 0, 0, 0}},
    }};
    BuildTune(sound, "Night ride",
        {.Beat = 0.52f,
            .Lead = Tone::Pluck,
            .LeadVolume = 0.13f,
            .Bass = {0, 1, 3, 4, 5, 7},
            .Chord = {0, 1, 2, 3, 4, 5, 6, 7},
            .Drum = {0, 2, 4, 6},
            .IsArpeggio = true},
        Bars);
}

}
