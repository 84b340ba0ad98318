#include "content/sounds/Synthesizer.h"

#include "content/sounds/Hall.h"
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
    static const std::vector<Partial> Pluck = {{1, 1, 1}, {2, 0.45f, 2}, {3, 0.2f, 3.5f}, {5, 0.1f, 7}};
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

// The change of a flute's pitch, in semitones. It grows with time, so short notes stay plain.
float VibratoAt(float time) {
    constexpr float Depth = 0.14f;
    constexpr float Rate = 4.8f;
    return Depth * std::clamp(2 * time - 0.5f, 0.0f, 1.0f) *
           std::sin(2 * std::numbers::pi_v<float> * Rate * time);
}

// The samples of a note at full volume.
std::vector<float> Render(const Synthesizer::Note& note) {
    constexpr float Attack = 0.004f;
    constexpr float Swell = 0.08f;
    const bool isGust = note.Sound == Synthesizer::Tone::Gust;
    const bool isNoise = isGust || note.Sound == Synthesizer::Tone::Noise;
    const bool isFlute = note.Sound == Synthesizer::Tone::Flute;
    // A short noise is a clap, a snap or a step: it begins at once and dies away.
    const bool isStruck = isNoise && note.Length <= 0.25f;
    const float attack = isFlute || (isNoise && !isStruck) ? Swell : Attack;
    const float release = isStruck ? note.Length : attack;
    std::vector<float> samples(static_cast<std::size_t>(note.Length * SampleRate));
    std::vector<Partial> partials = PartialsOf(note.Sound);
    // From here on, what remains of the volume after one sample.
    for (Partial& partial : partials)
        partial.Decay = std::exp(-4 * partial.Decay / static_cast<float>(samples.size()));
    float phase = 0;
    float noise = 0;
    Engine::Random random(static_cast<std::uint32_t>(note.Start * SampleRate) + 1);
    for (std::size_t i = 0; i < samples.size(); ++i) {
        const float time = static_cast<float>(i) / SampleRate;
        const float part = time / note.Length;
        float pitch = note.Pitch + note.Glide * part;
        if (isFlute)
            pitch += VibratoAt(time);
        const float turn = 440 * std::exp2((pitch - 69) / 12) / SampleRate;
        phase += turn;
        phase -= std::floor(phase / 1000) * 1000;
        // Noise through a low-pass filter whose cutoff is the note's pitch.
        if (isNoise)
            noise +=
                (random.Range(-1.0f, 1.0f) - noise) * std::min(2 * std::numbers::pi_v<float> * turn, 1.0f);
        float sound = noise;
        for (Partial& partial : partials) {
            sound += partial.Volume * std::sin(2 * std::numbers::pi_v<float> * phase * partial.Multiple);
            partial.Volume *= partial.Decay;
        }
        const float begin = std::min(time / attack, 1.0f);
        const float end = std::min((note.Length - time) / release, 1.0f);
        const float gust = isGust ? std::sin(std::numbers::pi_v<float> * part) : 1;
        samples[i] = begin * end * gust * sound;
    }
    return samples;
}

// Takes out what is slower than any tone. It is not heard, but would click when the sound starts or stops.
void Center(std::vector<float>& loop) {
    float middle = 0;
    // The first time, it only finds out where the loop's end leads to.
    for (const bool isChanging : {false, true}) {
        for (float& sample : loop) {
            middle += (sample - middle) * 0.002f;
            if (isChanging)
                sample -= middle;
        }
    }
}

std::vector<std::int16_t> ToIntegers(const std::vector<float>& samples) {
    std::vector<std::int16_t> integers;
    integers.reserve(samples.size());
    for (const float sample : samples)
        integers.push_back(static_cast<std::int16_t>(std::clamp(sample, -1.0f, 1.0f) * 32767));
    return integers;
}

// Lets a loop begin up to a hundredth of a second earlier, at its quietest moment there. In the middle of a
// wave, it would begin with a tick. Sounds that begin in silence stay as they are.
std::vector<std::int16_t> BeginQuietly(std::vector<std::int16_t> loop, int channels) {
    const auto loudness = [&](auto frame) { return std::abs(frame[0]) + std::abs(frame[channels - 1]); };
    auto quietest = loop.begin();
    for (auto frame = loop.end() - SampleRate / 100 * channels; frame != loop.end(); frame += channels) {
        if (loudness(frame) < loudness(quietest))
            quietest = frame;
    }
    std::ranges::rotate(loop, quietest);
    return loop;
}

}

std::vector<float> Synthesizer::Mix() const {
    // Music has many equal notes, so each sound is rendered once. No two noises are equal.
    const auto soundOf = [](const Note& note) {
        const bool isNoise = note.Sound == Tone::Noise || note.Sound == Tone::Gust;
        return std::tuple(note.Sound, note.Length, note.Pitch, note.Glide, isNoise ? note.Start : 0);
    };
    std::vector<Note> notes = _notes;
    std::ranges::sort(notes, {}, soundOf);
    std::vector<float> mix(static_cast<std::size_t>(_seconds * SampleRate));
    std::vector<float> sound;
    for (std::size_t i = 0; i < notes.size(); ++i) {
        if (i == 0 || soundOf(notes[i]) != soundOf(notes[i - 1]))
            sound = Render(notes[i]);
        // What rings beyond the end continues at the start.
        std::size_t place = static_cast<std::size_t>(notes[i].Start * SampleRate) % mix.size();
        for (const float sample : sound) {
            mix[place] += notes[i].Volume * sample;
            place = place + 1 == mix.size() ? 0 : place + 1;
        }
    }
    Center(mix);
    return mix;
}

Engine::SoundData Synthesizer::Data() const {
    Engine::SoundData data{1, SampleRate, {}};
    const Engine::KeptResult kept("Synthesizer", _notes, _seconds);
    if (!kept.Read(data.Samples))
        kept.Write(data.Samples = BeginQuietly(ToIntegers(Mix()), data.Channels));
    return data;
}

Engine::SoundData Synthesizer::DataInHall() const {
    Engine::SoundData data{2, SampleRate, {}};
    const Engine::KeptResult kept("SynthesizerInHall", _notes, _seconds);
    if (!kept.Read(data.Samples))
        kept.Write(data.Samples = BeginQuietly(ToIntegers(PlayInHall(Mix())), data.Channels));
    return data;
}

}
