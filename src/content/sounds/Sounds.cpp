#include "content/sounds/Sounds.h"

#include "content/sounds/Synthesizer.h"
#include "engine/values/Random.h"

namespace Content {

using namespace Engine;
using Tone = Synthesizer::Tone;
using Note = Synthesizer::Note;

namespace {

void NameMixer(AudioMixer& mixer) {
    mixer.SetName("Game");
}

Ref<AudioClip> RenderNotes(float seconds, const std::vector<Note>& notes) {
    Synthesizer synthesizer(seconds);
    for (const Note& note : notes)
        synthesizer.Add(note);
    return Make<AudioClip>(synthesizer.Data());
}

// Joins what the left and the right ear hear.
SoundData Join(const SoundData& left, const SoundData& right) {
    SoundData both{2, left.SampleRate, {}};
    for (std::size_t i = 0; i < left.Samples.size(); ++i) {
        both.Samples.push_back(left.Samples[i]);
        both.Samples.push_back(right.Samples[i]);
    }
    return both;
}

}

void BuildAudioSettings(QLCore::AudioSystem::AudioServiceSettings& settings) {
    AudioMixer& mixer = AssetOf(NameMixer);
    AudioMixerGroup& everything = mixer.AddGroup("Everything", "GeneralVolume");
    settings.GeneralVolumeExposedKey = "GeneralVolume";
    settings.AudioEffectsMixerData = {
        mixer.AddGroup("Effects", "EffectsVolume", &everything), "EffectsVolume"};
    settings.BackgroundMusicMixerData = {mixer.AddGroup("Music", "MusicVolume", &everything), "MusicVolume"};
}

void MakeSpatial(ACommonAudioEventData& sound, float near, float far) {
    sound.SpatialBlend = 1;
    sound.VolumeRolloff = AudioRolloffMode::Linear;
    sound.MINDistance = near;
    sound.MAXDistance = far;
    sound.DopplerLevel = 0;
}

void BuildClick(SimpleAudioEventData& sound) {
    sound.SetName("Click");
    sound.Clip = RenderNotes(0.12f, {{Tone::Pluck, 0, 0.1f, 84, 0.35f, -5}});
    sound.Pitch = {0.97f, 1.03f};
}

void BuildPop(SimpleAudioEventData& sound) {
    sound.SetName("Pop");
    sound.Clip = RenderNotes(0.2f, {{Tone::Pluck, 0, 0.16f, 62, 0.45f, 19}});
    sound.Pitch = {0.95f, 1.05f};
}

void BuildChime(SimpleAudioEventData& sound) {
    sound.SetName("Chime");
    sound.Clip = RenderNotes(1.6f, {{Tone::Bell, 0, 1.2f, 76, 0.2f}, {Tone::Bell, 0.12f, 1.2f, 79, 0.2f},
                                       {Tone::Bell, 0.24f, 1.3f, 84, 0.22f}});
}

void BuildRefusal(SimpleAudioEventData& sound) {
    sound.SetName("Refusal");
    sound.Clip = RenderNotes(
        0.45f, {{Tone::Pluck, 0, 0.16f, 58, 0.22f, -2}, {Tone::Pluck, 0.14f, 0.26f, 52, 0.25f, -3}});
}

void BuildDing(SimpleAudioEventData& sound) {
    sound.SetName("Ding");
    sound.Clip = RenderNotes(0.9f, {{Tone::Bell, 0, 0.8f, 88, 0.2f}});
}

void BuildClosingBell(SimpleAudioEventData& sound) {
    sound.SetName("ClosingBell");
    sound.Clip = RenderNotes(2, {{Tone::Bell, 0, 0.6f, 81, 0.18f}, {Tone::Bell, 0.22f, 0.6f, 81, 0.18f},
                                    {Tone::Bell, 0.44f, 1.5f, 76, 0.24f}});
}

void BuildLampNotes(Quenlow::Zimbary::Gameplay::Audio::SequencedAudioEvent& notes) {
    notes.SetName("LampNotes");
    for (const float pitch : {72.0f, 76.0f, 79.0f, 84.0f})
        notes._clips.push_back(RenderNotes(1.3f, {{Tone::Bell, 0, 1.2f, pitch, 0.16f}}));
    MakeSpatial(notes, 2, 18);
}

void BuildFanfare(SimpleAudioEventData& sound) {
    sound.SetName("Fanfare");
    std::vector<Note> notes;
    for (const auto& [start, pitch] :
        {std::pair(0.0f, 67.0f), {0.13f, 72.0f}, {0.26f, 76.0f}, {0.52f, 72.0f}})
        notes.push_back({Tone::Flute, start, 0.22f, pitch, 0.16f});
    for (const float pitch : {67.0f, 72.0f, 76.0f, 79.0f}) {
        notes.push_back({Tone::Flute, 0.68f, 1, pitch, 0.11f});
        notes.push_back({Tone::Pluck, 0.68f, 1.2f, pitch + 12, 0.12f});
    }
    sound.Clip = RenderNotes(2.2f, notes);
    sound.Volume = 0.65f;
}

void BuildRattle(SimpleAudioEventData& sound) {
    std::vector<Note> notes;
    for (int i = 0; i < 12; ++i)
        notes.push_back(
            {Tone::Pluck, 0.11f * static_cast<float>(i), 0.08f, i % 2 == 0 ? 69.0f : 66.0f, 0.22f});
    sound.SetName("Rattle");
    sound.Clip = RenderNotes(1.5f, notes);
    MakeSpatial(sound, 2, 18);
}

void BuildCreak(SimpleAudioEventData& sound) {
    sound.SetName("Creak");
    sound.Clip =
        RenderNotes(0.9f, {{Tone::Flute, 0, 0.4f, 70, 0.1f, 5}, {Tone::Flute, 0.35f, 0.45f, 73, 0.08f, -7}});
    MakeSpatial(sound, 1.5f, 14);
}

void BuildWhoosh(SimpleAudioEventData& sound) {
    sound.SetName("Whoosh");
    sound.Clip =
        RenderNotes(1, {{Tone::Noise, 0, 0.9f, 62, 0.7f, 24}, {Tone::Flute, 0.1f, 0.7f, 64, 0.08f, 12}});
    sound.Volume = 0.7f;
}

void BuildPuff(SimpleAudioEventData& sound) {
    sound.SetName("Puff");
    sound.Clip =
        RenderNotes(0.9f, {{Tone::Noise, 0, 0.7f, 60, 0.5f, -12}, {Tone::Pluck, 0.02f, 0.35f, 43, 0.4f, -5},
                              {Tone::Pluck, 0.2f, 0.4f, 67, 0.12f, 5}});
    MakeSpatial(sound, 5, 45);
}

Footfalls::Footfalls()
    : Jump(RenderNotes(0.25f, {{Tone::Noise, 0, 0.2f, 60, 0.6f, 14}}))
    , Landing(RenderNotes(
          0.25f, {{Tone::Pluck, 0, 0.14f, 38, 0.5f, -6}, {Tone::Noise, 0, 0.18f, 72, 0.3f, -8}})) {
    for (const float pitch : {45.0f, 43.5f, 46.0f, 44.0f})
        Steps.push_back(RenderNotes(
            0.15f, {{Tone::Pluck, 0, 0.07f, pitch, 0.3f, -5}, {Tone::Noise, 0, 0.1f, pitch + 36, 0.5f, -6}}));
}

void BuildOuch(SimpleAudioEventData& sound) {
    sound.SetName("Ouch");
    sound.Clip =
        RenderNotes(0.5f, {{Tone::Pluck, 0, 0.16f, 50, 0.3f, -8}, {Tone::Noise, 0, 0.16f, 70, 0.2f, -10},
                              {Tone::Flute, 0.04f, 0.3f, 67, 0.12f, -7}});
    sound.Volume = 0.7f;
    sound.Pitch = {0.94f, 1.06f};
}

void BuildDozing(SimpleAudioEventData& sound) {
    sound.SetName("Dozing");
    sound.Clip =
        RenderNotes(2.6f, {{Tone::Flute, 0, 0.9f, 67, 0.14f, -9}, {Tone::Bell, 0.6f, 1.2f, 79, 0.1f},
                              {Tone::Bell, 0.95f, 1.2f, 76, 0.1f}, {Tone::Bell, 1.3f, 1.2f, 72, 0.1f}});
}

void BuildDingDong(SimpleAudioEventData& sound) {
    sound.SetName("DingDong");
    sound.Clip = RenderNotes(2, {{Tone::Bell, 0, 1.1f, 76, 0.3f}, {Tone::Bell, 0.45f, 1.5f, 72, 0.32f}});
    MakeSpatial(sound, 4, 24);
}

void BuildGurgle(SimpleAudioEventData& sound) {
    constexpr float Length = 4;
    Synthesizer machine(Length);
    // The pump hums, the coffee runs into the cup, and at the end comes the steam.
    machine.Add({Tone::Flute, 0.1f, 2.7f, 45, 0.12f, 1});
    machine.Add({Tone::Noise, 0.4f, 2.6f, 72, 0.3f, 3});
    machine.Add({Tone::Noise, 2.9f, 0.9f, 92, 0.22f, 6});
    Random random(4);
    for (int i = 0; i < 34; ++i)
        machine.Add({Tone::Pluck, random.Range(0.5f, 2.9f), 0.08f, random.Range(66.0f, 80.0f), 0.06f, 8});
    sound.SetName("Gurgle");
    sound.Clip = Make<AudioClip>(machine.Data(), "Gurgle");
    sound.Volume = 0.6f;
    MakeSpatial(sound, 2.5f, 12);
}

void BuildMurmur(SimpleAudioEventData& sound) {
    constexpr float Length = 4;
    Synthesizer water(Length);
    water.Add({Tone::Noise, 0, Length + 0.16f, 74, 0.5f});
    // Single drops over the murmur.
    Random random(3);
    for (int i = 0; i < 60; ++i)
        water.Add({Tone::Pluck, random.Range(0.0f, Length), 0.09f, random.Range(74.0f, 92.0f), 0.035f, 7});
    sound.SetName("Murmur");
    sound.Clip = Make<AudioClip>(water.Data(), "Murmur");
    sound.Loop = true;
    sound.Volume = 0.5f;
    MakeSpatial(sound, 2, 16);
}

void BuildCrackle(SimpleAudioEventData& sound) {
    constexpr float Length = 5;
    Synthesizer fire(Length);
    fire.Add({Tone::Noise, 0, Length + 0.16f, 46, 0.3f});
    // Snapping twigs, now and then several at once.
    Random random(5);
    for (int i = 0; i < 36; ++i) {
        const float start = random.Range(0.0f, Length);
        for (int snap = random.Range(1, 4); snap > 0; --snap)
            fire.Add({Tone::Noise, start + random.Range(0.0f, 0.12f), 0.03f, random.Range(78.0f, 98.0f),
                random.Range(0.1f, 0.35f)});
    }
    sound.SetName("Crackle");
    sound.Clip = Make<AudioClip>(fire.Data(), "Crackle");
    sound.Loop = true;
    sound.Volume = 0.7f;
    MakeSpatial(sound, 1.5f, 12);
}

void BuildBreeze(SimpleAudioEventData& sound) {
    constexpr int Gusts = 9;
    constexpr float Gap = 4;
    constexpr float Length = Gusts * Gap;
    Synthesizer left(Length);
    Synthesizer right(Length);
    Random random(2);
    for (int i = 0; i < Gusts; ++i) {
        Note gust{Tone::Gust, Gap * static_cast<float>(i), 2 * Gap, random.Range(49.0f, 56.0f),
            random.Range(0.5f, 0.65f), random.Range(-2.0f, 2.0f)};
        left.Add(gust);
        // Each ear hears another part of the loop, so the wind is all around.
        gust.Start += Length / 2;
        right.Add(gust);
    }
    sound.SetName("Breeze");
    sound.Clip = Make<AudioClip>(Join(left.Data(), right.Data()), "Breeze");
    sound.Loop = true;
    sound.Volume = 0.17f;
}

void BuildBirds(SimpleAudioEventData& sound) {
    // The wind's loop has another length, so the two never repeat together.
    constexpr float Length = 41;
    Synthesizer left(Length);
    Synthesizer right(Length);
    Random random(8);
    // One bird whistles, and another one answers higher up, from the other side.
    for (float start = 1; start < Length - 3; start += random.Range(3.5f, 8.0f)) {
        const float pitch = random.Range(95.0f, 101.0f);
        const int calls = random.Range(2, 6);
        const float side = random.Range(0.3f, 0.7f);
        const auto sing = [&](Note note, float share) {
            const float volume = note.Volume;
            note.Volume = volume * share;
            left.Add(note);
            note.Volume = volume * (1 - share);
            right.Add(note);
        };
        for (int call = 0; call < calls; ++call)
            sing({Tone::Flute, start + 0.17f * static_cast<float>(call), 0.12f,
                     pitch + (call % 2 == 0 ? 0.0f : 3.0f), 0.07f, call % 2 == 0 ? 4.0f : -3.0f},
                side);
        sing({Tone::Flute, start + random.Range(1.3f, 1.9f), 0.3f, pitch + 5, 0.042f, -4}, 1 - side);
    }
    sound.SetName("Birds");
    sound.Clip = Make<AudioClip>(Join(left.Data(), right.Data()), "Birds");
    sound.Loop = true;
    sound.Volume = 0.8f;
}

void BuildStrumming(SimpleAudioEventData& sound) {
    constexpr float Beat = 0.4f;
    // Chords in G major, two bars each, strummed down and up.
    static constexpr std::array<std::array<float, 5>, 4> Chords = {
        {{43, 55, 59, 62, 67}, {40, 52, 59, 64, 67}, {48, 55, 60, 64, 72}, {50, 57, 62, 66, 69}}};
    static constexpr std::array<float, 6> Strokes = {0, 1, 1.5f, 2.5f, 3, 3.5f};
    Synthesizer music(4 * Beat * 2 * Chords.size());
    for (std::size_t bar = 0; bar < 2 * Chords.size(); ++bar) {
        for (std::size_t stroke = 0; stroke < Strokes.size(); ++stroke) {
            const float start = (4 * static_cast<float>(bar) + Strokes[stroke]) * Beat;
            const auto& chord = Chords[bar / 2];
            for (std::size_t string = stroke == 0 ? 0 : 1; string < chord.size(); ++string) {
                const std::size_t order = stroke % 2 == 0 ? string : chord.size() - 1 - string;
                music.Add({Tone::Pluck, start + 0.015f * static_cast<float>(order), 0.9f, chord[string],
                    stroke == 0 ? 0.11f : 0.07f});
            }
        }
    }
    sound.SetName("Strumming");
    sound.Clip = Make<AudioClip>(music.Data(), "Strumming");
    sound.Loop = true;
    MakeSpatial(sound, 3, 14);
}

void BuildEngine(SimpleAudioEventData& sound) {
    // The strokes of the cylinders, every fourth a little louder, over a low hum.
    constexpr int Strokes = 36;
    constexpr float Length = 1;
    constexpr float Gap = Length / Strokes;
    Synthesizer engine(Length);
    for (int i = 0; i < Strokes; ++i)
        engine.Add({Tone::Pluck, static_cast<float>(i) * Gap, 2.5f * Gap, i % 4 == 0 ? 37.0f : 34.0f,
            i % 4 == 0 ? 0.24f : 0.18f, -7});
    // The growl over it, which small speakers can play too.
    for (int i = 0; i < Strokes; ++i)
        engine.Add(
            {Tone::Pluck, static_cast<float>(i) * Gap, 2.5f * Gap, 58, i % 4 == 0 ? 0.36f : 0.24f, -7});
    engine.Add({Tone::Noise, 0, Length + 0.16f, 55, 0.16f});
    sound.SetName("Engine");
    sound.Clip = Make<AudioClip>(engine.Data(), "Engine");
    sound.Loop = true;
    sound.Volume = 0.48f;
    MakeSpatial(sound, 4, 40);
}

void BuildSqueal(SimpleAudioEventData& sound) {
    constexpr float Length = 1.2f;
    Synthesizer tyres(Length);
    Random random(5);
    // High notes that beat against each other, and noise like rubber on the road.
    for (int i = 0; i < 14; ++i)
        tyres.Add({Tone::Flute, random.Range(0.0f, Length), random.Range(0.3f, 0.7f),
            random.Range(81.0f, 85.0f), 0.05f, random.Range(-1.5f, 1.5f)});
    tyres.Add({Tone::Noise, 0, Length + 0.16f, 88, 0.35f});
    sound.SetName("Squeal");
    sound.Clip = Make<AudioClip>(tyres.Data(), "Squeal");
    sound.Loop = true;
    sound.Volume = 0.5f;
    MakeSpatial(sound, 4, 40);
}

void BuildHorn(SimpleAudioEventData& sound) {
    sound.SetName("Horn");
    sound.Clip = RenderNotes(0.6f, {{Tone::Flute, 0, 0.55f, 65, 0.3f}, {Tone::Flute, 0, 0.55f, 69, 0.26f},
                                       {Tone::Flute, 0, 0.55f, 77, 0.08f}});
    sound.Volume = 0.6f;
    MakeSpatial(sound, 8, 60);
}

void BuildSmallHorn(SimpleAudioEventData& sound) {
    sound.SetName("SmallHorn");
    sound.Clip =
        RenderNotes(0.5f, {{Tone::Flute, 0, 0.2f, 74, 0.32f}, {Tone::Flute, 0.22f, 0.26f, 74, 0.32f},
                              {Tone::Flute, 0, 0.2f, 78, 0.2f}, {Tone::Flute, 0.22f, 0.26f, 78, 0.2f}});
    sound.Volume = 0.75f;
    MakeSpatial(sound, 8, 60);
}

}
