#include "content/sounds/Gestures.h"

#include "content/sounds/Band.h"
#include "content/sounds/Sounds.h"
#include "engine/values/Random.h"

namespace Content {

using namespace Engine;
using Tone = Synthesizer::Tone;
using Note = Synthesizer::Note;

namespace {

SoundData Compose(float seconds, const std::vector<Note>& notes) {
    Synthesizer synthesizer(seconds);
    for (const Note& note : notes)
        synthesizer.Add(note);
    return synthesizer.Data();
}

SoundData ComposeDance(float bar, Tone lead, std::string_view drums, std::string_view notes) {
    return PlayTune(
        bar, {{.Notes = notes, .Lead = lead, .Bass = "1515", .Guitar = ".x.x.x.x", .Drums = drums}})
        .Data();
}

}

SoundData ComposeHello() {
    return Compose(0.7f, {{Tone::Flute, 0, 0.24f, 74, 0.16f, 2}, {Tone::Flute, 0.22f, 0.36f, 79, 0.16f, -3}});
}

SoundData ComposeClaps() {
    std::vector<Note> claps;
    Random random(7);
    for (int i = 0; i < 14; ++i)
        claps.push_back(
            {Tone::Noise, 0.32f + 0.1857f * static_cast<float>(i % 12) + random.Range(0.0f, 0.02f), 0.17f,
                random.Range(90.0f, 96.0f), 0.5f});
    return Compose(2.8f, claps);
}

SoundData ComposeLaugh() {
    std::vector<Note> notes;
    for (int i = 0; i < 7; ++i) {
        const auto number = static_cast<float>(i);
        notes.push_back({Tone::Flute, 0.3f + 0.21f * number, 0.19f, 78 - number, 0.17f, -4});
    }
    return Compose(2, notes);
}

SoundData ComposeHey() {
    return Compose(0.5f, {{Tone::Flute, 0.05f, 0.34f, 70, 0.18f, 5}});
}

SoundData ComposeBow() {
    return Compose(1.9f, {{Tone::Bell, 0, 0.8f, 79, 0.1f}, {Tone::Bell, 0.25f, 0.8f, 76, 0.1f},
                             {Tone::Bell, 0.5f, 1.3f, 72, 0.12f}});
}

SoundData ComposeCheer() {
    std::vector<Note> notes;
    for (const float pitch : {67.0f, 71.0f, 74.0f, 79.0f})
        notes.push_back({Tone::Flute, 0.2f + (pitch - 67) * 0.012f, 1.1f, pitch, 0.08f, 5});
    notes.push_back({Tone::Noise, 0.1f, 1.6f, 84, 0.25f, 8});
    return Compose(1.8f, notes);
}

SoundData ComposeHm() {
    return Compose(0.6f, {{Tone::Flute, 0, 0.5f, 62, 0.16f, -4}});
}

SoundData ComposeFanfare() {
    std::vector<Note> notes;
    const auto blow = [&](float start, float length, std::initializer_list<float> chord) {
        for (const float pitch : chord)
            notes.push_back({Tone::Flute, start, length, pitch, 0.08f});
    };
    blow(0, 0.18f, {60, 67});
    blow(0.18f, 0.18f, {60, 67});
    blow(0.36f, 0.18f, {64, 69});
    blow(0.54f, 1.1f, {64, 67, 72, 76});
    return Compose(1.7f, notes);
}

SoundData ComposeKiss() {
    return Compose(0.4f, {{Tone::Noise, 0, 0.12f, 88, 0.3f, 10}, {Tone::Pluck, 0.1f, 0.16f, 76, 0.35f, 14}});
}

SoundData ComposeSigh() {
    return Compose(1.2f, {{Tone::Flute, 0, 1.1f, 69, 0.16f, -9}, {Tone::Noise, 0.1f, 0.9f, 76, 0.2f, -10}});
}

SoundData ComposeGasp() {
    return Compose(0.7f, {{Tone::Noise, 0, 0.3f, 72, 0.35f, 16}, {Tone::Flute, 0.2f, 0.4f, 76, 0.17f, 6}});
}

SoundData ComposeRaspberry() {
    std::vector<Note> notes;
    for (int i = 0; i < 16; ++i) {
        const auto number = static_cast<float>(i);
        notes.push_back({Tone::Pluck, 0.035f * number, 0.05f, 57 - number / 3, 0.35f, -4});
    }
    return Compose(0.7f, notes);
}

SoundData ComposeSip() {
    return Compose(1, {{Tone::Noise, 0.3f, 0.3f, 80, 0.25f, 10}, {Tone::Pluck, 0.75f, 0.14f, 52, 0.3f, 12}});
}

SoundData ComposeBite() {
    // The skin cracks in several places, and then it is chewed.
    std::vector<Note> notes;
    for (const float start : {0.3f, 0.33f, 0.345f, 0.38f, 0.4f})
        notes.push_back({Tone::Noise, start, 0.05f, 94, 0.4f, -14});
    for (const float start : {0.62f, 0.8f})
        notes.push_back({Tone::Noise, start, 0.09f, 80, 0.3f, -8});
    return Compose(1, notes);
}

SoundData ComposeClink() {
    return Compose(1, {{Tone::Bell, 0.25f, 0.7f, 96, 0.08f}, {Tone::Bell, 0.27f, 0.6f, 99, 0.06f}});
}

SoundData ComposeTwist() {
    return ComposeDance(1.6f, Tone::Pluck, "oxoxoxox",
        "C  C5 . E5 G5 A5 G5 E5 . | F  F5 . A5 C6 D6 C6 A5 . |"
        "G  G5 . B5 . F5 . A5 . | C  E5 G5 E5 D5 C5 - - -");
}

SoundData ComposeDisco() {
    return ComposeDance(1.7f, Tone::Bell, "oxoxoxox",
        "Am  E5 . E5 D5 . C5 . A4 | F  F5 . F5 E5 . C5 . A4 |"
        "G  D5 . D5 C5 . B4 . G4 | Am  A4 . C5 . E5 . A5 .");
}

SoundData ComposeSway() {
    return ComposeDance(2.6f, Tone::Flute, ".x.x.x.x",
        "F  C5 - A4 - F5 - E5 - | Bb  D5 - Bb4 - C5 - - - | F  A4 - G4 - F4 - - -");
}

Ref<SimpleAudioEventData> MakeGestureSound(SoundData sound) {
    const auto event = Make<SimpleAudioEventData>();
    event->SetName("Gesture");
    event->Clip = Make<AudioClip>(std::move(sound), "Gesture");
    MakeSpatial(*event, 3, 20);
    return event;
}

Ref<SimpleAudioEventData> MakeDanceMusic(SoundData music) {
    const auto event = MakeGestureSound(std::move(music));
    event->Loop = true;
    return event;
}

}
