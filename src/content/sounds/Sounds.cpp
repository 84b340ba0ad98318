#include "content/sounds/Sounds.h"

#include "content/sounds/Synthesizer.h"

namespace Content {

using namespace Engine;
using Tone = Synthesizer::Tone;
using Note = Synthesizer::Note;

namespace {

void NameMixer(AudioMixer& mixer) {
    mixer.SetName("Game");
}

Ref<AudioClip> Play(float seconds, const std::vector<Note>& notes) {
    Synthesizer synthesizer(seconds);
    for (const Note& note : notes)
        synthesizer.Add(note);
    return Make<AudioClip>(synthesizer.Data());
}

SoundData ComposePromenade() {
    constexpr float Beat = 0.66f;
    constexpr float Bar = 4 * Beat;

    struct Harmony {
        float Bass;
        std::array<float, 4> Chord;
        // One for each beat; 0 holds the one before.
        std::array<float, 4> Melody;
    };

    // In C: two lines that begin alike, the second of which comes home.
    static constexpr std::array<Harmony, 8> Bars = {{
        {36, {60, 64, 67, 72}, {76, 0, 79, 76}},
        {35, {59, 62, 67, 71}, {74, 0, 0, 71}},
        {33, {57, 60, 64, 69}, {72, 0, 76, 72}},
        {41, {57, 60, 65, 69}, {69, 0, 0, 67}},
        {36, {60, 64, 67, 72}, {76, 0, 79, 84}},
        {43, {59, 62, 67, 71}, {83, 0, 79, 0}},
        {41, {57, 60, 65, 69}, {77, 76, 74, 69}},
        {43, {59, 62, 65, 67}, {72, 0, 0, 0}},
    }};
    static constexpr std::array<std::size_t, 8> Broken = {0, 2, 1, 2, 3, 2, 1, 2};

    Synthesizer music(Bar * Bars.size());
    for (std::size_t bar = 0; bar < Bars.size(); ++bar) {
        const auto& [bass, chord, melody] = Bars[bar];
        const float start = static_cast<float>(bar) * Bar;
        music.Add({Tone::Pluck, start, Bar, bass, 0.22f});
        for (std::size_t i = 0; i < Broken.size(); ++i)
            music.Add({Tone::Pluck, start + static_cast<float>(i) * Beat / 2, 1.4f, chord[Broken[i]], 0.1f});
        for (std::size_t beat = 0; beat < melody.size(); ++beat) {
            if (melody[beat] == 0)
                continue;
            std::size_t end = beat + 1;
            while (end < melody.size() && melody[end] == 0)
                ++end;
            const float length = static_cast<float>(end - beat) * Beat;
            music.Add({Tone::Flute, start + static_cast<float>(beat) * Beat, length, melody[beat], 0.09f});
        }
    }
    return music.Data();
}

Ref<SimpleAudioEventData> MakePromenade(SoundData music) {
    const auto sound = Make<SimpleAudioEventData>();
    sound->SetName("Promenade");
    sound->Clip = Make<AudioClip>(std::move(music), "Promenade");
    sound->Loop = true;
    sound->Volume = 0.6f;
    return sound;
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

void BuildClick(SimpleAudioEventData& sound) {
    sound.SetName("Click");
    sound.Clip = Play(0.12f, {{Tone::Pluck, 0, 0.1f, 84, 0.35f, -5}});
    sound.Pitch = {0.97f, 1.03f};
}

void BuildPop(SimpleAudioEventData& sound) {
    sound.SetName("Pop");
    sound.Clip = Play(0.2f, {{Tone::Pluck, 0, 0.16f, 62, 0.45f, 19}});
    sound.Pitch = {0.95f, 1.05f};
}

void BuildChime(SimpleAudioEventData& sound) {
    sound.SetName("Chime");
    sound.Clip = Play(1.6f, {{Tone::Bell, 0, 1.2f, 76, 0.2f}, {Tone::Bell, 0.12f, 1.2f, 79, 0.2f},
                                {Tone::Bell, 0.24f, 1.3f, 84, 0.22f}});
}

Quenlow::AddressableExtras::AddressableAsset<QLCore::AudioSystem::EventData::AAudioEventData> Promenade() {
    return {ComposePromenade, MakePromenade};
}

}
