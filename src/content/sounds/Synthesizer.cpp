#include "content/sounds/Synthesizer.h"

#include "engine/device/KeptResult.h"
#include "engine/values/Random.h"

#include <cmath>
#include <numbers>

namespace Content {

namespace {

constexpr int SampleRate = 22050;

struct Partial {
    float Multiple;
    float Volume;
    // Decay rate over the note's length; 0 for a partial that is sustained.
    float Decay;
};

const std::vector<Partial>& PartialsOf(Synthesizer::Tone tone) {
    static const std::vector<Partial> Bell = {{1, 1, 1}, {2.76f, 0.5f, 2.5f}, {5.4f, 0.25f, 5}};
    static const std::vector<Partial> Pluck = {{1, 1, 1}, {2, 0.45f, 2}, {3, 0.2f, 3.5f}};
    static const std::vector<Partial> Flute = {{1, 1, 0}, {2, 0.18f, 0}, {3, 0.06f, 0}};
    static const std::vector<Partial> None;
    switch (tone) {
    case Synthesizer::Tone::Bell:
        return Bell;
    case Synthesizer::Tone::Pluck:
        return Pluck;
    case Synthesizer::Tone::Flute:
        return Flute;
    default:
        return None;
    }
}

// Mixes a note into the samples. What rings beyond the end continues at the start.
void Mix(std::vector<float>& samples, const Synthesizer::Note& note) {
    constexpr float Attack = 0.004f;
    constexpr float Swell = 0.08f;
    const bool isNoise = note.Sound == Synthesizer::Tone::Noise;
    // A short noise is a clap, a snap or a step: it begins at once and dies away.
    const bool isStruck = isNoise && note.Length <= 0.25f;
    const bool isHeld = note.Sound == Synthesizer::Tone::Flute || (isNoise && !isStruck);
    const float attack = isHeld ? Swell : Attack;
    const float release = isStruck ? note.Length : attack;
    const auto first = static_cast<std::size_t>(note.Start * SampleRate);
    const auto count = static_cast<std::size_t>(note.Length * SampleRate);
    float phase = 0;
    float noise = 0;
    Engine::Random random(static_cast<std::uint32_t>(first) + 1);
    for (std::size_t i = 0; i < count; ++i) {
        const float time = static_cast<float>(i) / SampleRate;
        const float part = time / note.Length;
        const float pitch = note.Pitch + note.Glide * part;
        const float turn = 440 * std::exp2((pitch - 69) / 12) / SampleRate;
        phase += turn;
        phase -= std::floor(phase / 1000) * 1000;
        // Noise through a low-pass filter whose cutoff is the note's pitch.
        if (isNoise)
            noise +=
                (random.Range(-1.0f, 1.0f) - noise) * std::min(2 * std::numbers::pi_v<float> * turn, 1.0f);
        float sound = noise;
        for (const Partial& partial : PartialsOf(note.Sound)) {
            sound += partial.Volume * std::exp(-4 * part * partial.Decay) *
                     std::sin(2 * std::numbers::pi_v<float> * phase * partial.Multiple);
        }
        const float begin = std::min(time / attack, 1.0f);
        const float end = std::min((note.Length - time) / release, 1.0f);
        samples[(first + i) % samples.size()] += note.Volume * begin * end * sound;
    }
}

}

Engine::SoundData Synthesizer::Data() const {
    Engine::SoundData data{1, SampleRate, {}};
    const Engine::KeptResult kept("Synthesizer", _notes, _seconds);
    if (kept.Read(data.Samples))
        return data;
    std::vector<float> mix(static_cast<std::size_t>(_seconds * SampleRate));
    for (const Note& note : _notes)
        Mix(mix, note);
    data.Samples.reserve(mix.size());
    for (const float sample : mix)
        data.Samples.push_back(static_cast<std::int16_t>(std::clamp(sample, -1.0f, 1.0f) * 32767));
    kept.Write(data.Samples);
    return data;
}

}
