#include "content/night/NightSounds.h"

#include "content/sounds/Sounds.h"
#include "content/sounds/Synthesizer.h"

namespace Content::Night {

using namespace Engine;
using Tone = Synthesizer::Tone;

namespace {

void RenderVoice(SimpleAudioEventData& sound, const char* name, float seconds,
    std::initializer_list<Synthesizer::Note> notes, float far) {
    Synthesizer voice(seconds);
    for (const Synthesizer::Note& note : notes)
        voice.Add(note);
    sound.SetName(name);
    sound.Clip = Make<AudioClip>(voice.Data(), name);
    MakeSpatial(sound, 3, far);
}

}

void BuildMumbling(SimpleAudioEventData& sound) {
    RenderVoice(sound, "Mumbling", 6.5f,
        {{Tone::Flute, 0.3f, 0.5f, 59, 0.14f, -2}, {Tone::Flute, 0.9f, 0.3f, 61, 0.12f, 1},
            {Tone::Flute, 1.3f, 0.7f, 58, 0.14f, -3}, {Tone::Noise, 3, 1.2f, 58, 0.1f, 8},
            {Tone::Flute, 4.6f, 0.4f, 60, 0.1f, 2}, {Tone::Flute, 5.1f, 0.8f, 57, 0.12f, -2}},
        11);
    sound.Loop = true;
    sound.Volume = 0.5f;
}

void BuildHuh(SimpleAudioEventData& sound) {
    RenderVoice(sound, "Huh", 0.8f,
        {{Tone::Flute, 0, 0.5f, 52, 0.2f, 9}, {Tone::Flute, 0, 0.5f, 59, 0.1f, 9},
            {Tone::Noise, 0, 0.3f, 62, 0.1f, 6}},
        22);
    sound.Volume = 0.6f;
}

void BuildThump(SimpleAudioEventData& sound) {
    RenderVoice(sound, "Thump", 1,
        {{Tone::Noise, 0.1f, 0.4f, 54, 0.3f, 12}, {Tone::Pluck, 0.46f, 0.2f, 40, 0.55f, -8},
            {Tone::Noise, 0.46f, 0.25f, 72, 0.35f, -14}},
        18);
    sound.Volume = 0.35f;
}

void BuildWetSlap(SimpleAudioEventData& sound) {
    RenderVoice(sound, "WetSlap", 0.6f,
        {{Tone::Noise, 0, 0.22f, 78, 0.9f, -18}, {Tone::Pluck, 0.02f, 0.1f, 58, 0.5f, -12},
            {Tone::Pluck, 0.14f, 0.08f, 80, 0.12f, 7}, {Tone::Pluck, 0.24f, 0.08f, 85, 0.1f, 7}},
        24);
    sound.Volume = 0.55f;
    // A hit is heard as far as the pistol reaches.
    MakeSpatial(sound, 10, 34);
}

void BuildYawn(SimpleAudioEventData& sound) {
    RenderVoice(sound, "Yawn", 6.4f,
        {{Tone::Flute, 0.2f, 1.2f, 55, 0.26f, -9}, {Tone::Flute, 0.2f, 1.2f, 62, 0.1f, -9},
            {Tone::Noise, 0, 0.6f, 60, 0.12f, 10}, {Tone::Noise, 2.6f, 0.9f, 44, 0.34f, 6},
            {Tone::Flute, 3.6f, 0.8f, 66, 0.06f, -5}, {Tone::Noise, 4.6f, 0.9f, 44, 0.3f, 6},
            {Tone::Flute, 5.6f, 0.7f, 66, 0.05f, -5}},
        18);
    sound.Volume = 0.5f;
}

}
