#include "content/sounds/Gestures.h"

#include "content/sounds/Sounds.h"
#include "content/sounds/Synthesizer.h"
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

// One bar of dance music with four beats: a bass, a chord and a melody.
struct Bar {
    float Bass;
    std::array<float, 2> Chord;
    // One note for each half beat; 0 is a rest.
    std::array<float, 8> Tune;
};

SoundData Compose(float beat, Tone lead, float drums, const std::vector<Bar>& bars) {
    Synthesizer music(4 * beat * static_cast<float>(bars.size()) + 0.8f);
    for (std::size_t bar = 0; bar < bars.size(); ++bar) {
        const auto& [bass, chord, tune] = bars[bar];
        const float start = 4 * beat * static_cast<float>(bar);
        for (int i = 0; i < 4; ++i) {
            const float at = start + static_cast<float>(i) * beat;
            music.Add({Tone::Pluck, at, 0.5f, i % 2 == 0 ? bass : bass + 7, 0.2f});
            music.Add({Tone::Pluck, at, 0.14f, 40, drums, -14});
            music.Add({Tone::Noise, at + beat / 2, 0.18f, 104, drums * 0.5f});
            for (const float pitch : chord)
                music.Add({Tone::Pluck, at + beat / 2, 0.3f, pitch, 0.07f});
        }
        for (std::size_t i = 0; i < tune.size(); ++i) {
            if (tune[i] > 0)
                music.Add({lead, start + static_cast<float>(i) * beat / 2, beat * 0.9f, tune[i], 0.09f});
        }
    }
    return music.Data();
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

SoundData ComposeClink() {
    return Compose(1, {{Tone::Bell, 0.25f, 0.7f, 96, 0.08f}, {Tone::Bell, 0.27f, 0.6f, 99, 0.06f}});
}

SoundData ComposeTwist() {
    return Compose(0.4f, Tone::Pluck, 0.3f,
        {{45, {61, 64}, {69, 0, 73, 76, 78, 76, 73, 0}}, {50, {62, 66}, {74, 0, 78, 81, 83, 81, 78, 0}},
            {52, {64, 68}, {76, 0, 80, 0, 74, 0, 78, 0}}, {45, {61, 64}, {73, 76, 73, 71, 69, 0, 0, 0}}});
}

SoundData ComposeDisco() {
    return Compose(0.425f, Tone::Bell, 0.4f,
        {{45, {60, 64}, {76, 0, 76, 74, 0, 72, 0, 69}}, {41, {60, 65}, {77, 0, 77, 76, 0, 72, 0, 69}},
            {43, {59, 62}, {74, 0, 74, 72, 0, 71, 0, 67}}, {45, {60, 64}, {69, 0, 72, 0, 76, 0, 81, 0}}});
}

SoundData ComposeSway() {
    return Compose(0.65f, Tone::Flute, 0.1f,
        {{41, {57, 60}, {72, 0, 69, 0, 77, 0, 76, 0}}, {46, {58, 62}, {74, 0, 70, 0, 72, 0, 0, 0}},
            {41, {57, 60}, {69, 0, 67, 0, 65, 0, 0, 0}}});
}

Ref<SimpleAudioEventData> MakeGestureSound(SoundData sound) {
    const auto event = Make<SimpleAudioEventData>();
    event->SetName("Gesture");
    event->Clip = Make<AudioClip>(std::move(sound), "Gesture");
    MakeSpatial(*event, 3, 20);
    return event;
}

}
