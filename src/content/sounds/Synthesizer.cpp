#include "content/sounds/Synthesizer.h"

#include <cmath>
#include <numbers>

namespace Content {

namespace {

constexpr int SampleRate = 22050;

struct Partial {
    float Multiple;
    float Volume;
    // How much faster than the lowest one it fades.
    float Fading;
};

const std::vector<Partial>& PartialsOf(Synthesizer::Tone tone) {
    static const std::vector<Partial> Bell = {{1, 1, 1}, {2.76f, 0.5f, 2.5f}, {5.4f, 0.25f, 5}};
    static const std::vector<Partial> Pluck = {{1, 1, 1}, {2, 0.45f, 2}, {3, 0.2f, 3.5f}};
    static const std::vector<Partial> Flute = {{1, 1, 0}, {2, 0.18f, 0}, {3, 0.06f, 0}};
    return tone == Synthesizer::Tone::Bell ? Bell : tone == Synthesizer::Tone::Pluck ? Pluck : Flute;
}

}

Synthesizer::Synthesizer(float seconds)
    : _samples(static_cast<std::size_t>(seconds * SampleRate)) {}

void Synthesizer::Add(const Note& note) {
    constexpr float Attack = 0.004f;
    constexpr float Swell = 0.08f;
    const bool isHeld = note.Sound == Tone::Flute;
    const auto first = static_cast<std::size_t>(note.Start * SampleRate);
    const auto count = static_cast<std::size_t>(note.Length * SampleRate);
    float phase = 0;
    for (std::size_t i = 0; i < count; ++i) {
        const float time = static_cast<float>(i) / SampleRate;
        const float part = time / note.Length;
        const float pitch = note.Pitch + note.Glide * part;
        phase += 440 * std::exp2((pitch - 69) / 12) / SampleRate;
        phase -= std::floor(phase / 1000) * 1000;
        float sound = 0;
        for (const Partial& partial : PartialsOf(note.Sound)) {
            sound += partial.Volume * std::exp(-4 * part * partial.Fading) *
                     std::sin(2 * std::numbers::pi_v<float> * phase * partial.Multiple);
        }
        const float begin = std::min(time / (isHeld ? Swell : Attack), 1.0f);
        const float end = std::min((note.Length - time) / (isHeld ? Swell : Attack), 1.0f);
        _samples[(first + i) % _samples.size()] += note.Volume * begin * end * sound;
    }
}

Engine::SoundData Synthesizer::Data() const {
    Engine::SoundData data{1, SampleRate, {}};
    data.Samples.reserve(_samples.size());
    for (const float sample : _samples)
        data.Samples.push_back(static_cast<std::int16_t>(std::clamp(sample, -1.0f, 1.0f) * 32767));
    return data;
}

}
