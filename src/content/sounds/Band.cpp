#include "content/sounds/Band.h"

#include "content/sounds/LeadSheet.h"

namespace Content {

namespace {

using Tone = Synthesizer::Tone;

// A held note fades out while the next one begins.
constexpr float Overlap = 0.08f;

class Band {
public:
    explicit Band(float bar)
        : _bar(bar) {}

    void Play(const Passage& passage) {
        const LeadSheet sheet(passage.Notes);
        const float volume = passage.Lead == Tone::Pluck ? 0.14f : 0.08f;
        for (const auto& [start, length, pitch] : sheet.Melody)
            _notes.push_back({passage.Lead, _time + start * _bar, length * _bar + Overlap, pitch, volume});
        for (const LeadSheet::Bar& bar : sheet.Bars) {
            PlayBar(passage, bar);
            _time += _bar;
        }
    }

    Synthesizer Finish() const {
        Synthesizer music(_time);
        for (const Synthesizer::Note& note : _notes)
            music.Add(note);
        return music;
    }

private:
    void PlayBar(const Passage& passage, const LeadSheet::Bar& bar) {
        const auto& [bass, chord] = bar;
        // Calls the function with each stroke of a pattern, its time, and the time up to the next character.
        const auto forEach = [this](std::string_view pattern, const auto& play) {
            const float step = _bar / static_cast<float>(pattern.size());
            for (std::size_t i = 0; i < pattern.size(); ++i) {
                if (pattern[i] != '.')
                    play(pattern[i], _time + static_cast<float>(i) * step, step);
            }
        };
        forEach(passage.Bass, [&](char stroke, float time, float step) {
            const float pitch = stroke == '5' ? bass + 7 : bass;
            const float length = std::max(step, 0.7f);
            // Small speakers play only the upper one of the two.
            _notes.push_back({Tone::Pluck, time, length, pitch, 0.15f});
            _notes.push_back({Tone::Pluck, time, length, pitch - 12, 0.1f});
        });
        forEach(passage.Harp, [&](char stroke, float time, float step) {
            _notes.push_back(
                {Tone::Pluck, time, 4 * step, chord.at(static_cast<std::size_t>(stroke - '0')), 0.09f});
        });
        forEach(passage.Guitar, [&](char, float time, float) {
            for (const float pitch : chord)
                _notes.push_back({Tone::Pluck, time, 0.45f, pitch, 0.055f});
        });
        forEach(passage.Drums, [&](char stroke, float time, float) {
            if (stroke == 'o')
                _notes.push_back({Tone::Pluck, time, 0.16f, 41, 0.3f, -14});
            else
                _notes.push_back({Tone::Noise, time, 0.1f, 100, 0.1f});
        });
        if (passage.Strings > 0) {
            for (const float pitch : chord)
                _notes.push_back({Tone::Flute, _time, _bar + Overlap, pitch, passage.Strings});
        }
    }

    const float _bar;
    float _time = 0;
    std::vector<Synthesizer::Note> _notes;
};

}

Synthesizer PlayTune(float bar, const std::vector<Passage>& passages) {
    Band band(bar);
    for (const Passage& passage : passages)
        band.Play(passage);
    return band.Finish();
}

}
