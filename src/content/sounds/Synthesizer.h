#pragma once

#include "engine/audio/AudioClip.h"

namespace Content {

// Makes sounds out of notes.
class Synthesizer {
public:
    enum class Tone {
        Bell,  // rings out, with bright partials
        Pluck, // as of a string, short and warm
        Flute, // swells, holds and fades
        Rush,  // as of water or wind, the brighter the higher it is
    };

    struct Note {
        Tone Sound = Tone::Pluck;
        // Seconds.
        float Start = 0;
        float Length = 1;
        // In semitones, where 69 is the A of 440 Hz.
        float Pitch = 69;
        float Volume = 0.2f;
        // How far the pitch has moved when the note ends.
        float Glide = 0;
    };

    explicit Synthesizer(float seconds);

    // What rings beyond the end is heard at the start, so that music can be repeated without a seam.
    void Add(const Note& note);

    Engine::SoundData Data() const;

private:
    std::vector<float> _samples;
};

}
