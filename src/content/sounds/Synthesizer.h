#pragma once

#include "engine/audio/AudioClip.h"

namespace Content {

// Renders notes to a sound: a few additive tones and filtered noise, each with an attack and release
// envelope.
class Synthesizer {
public:
    enum class Tone {
        Bell,  // a struck bell: long, with bright partials
        Pluck, // a plucked string: short and warm
        Flute, // a sustained tone with a soft attack and release; long notes have a gentle vibrato
        Noise, // filtered noise, like water or steam: the higher the pitch, the brighter
        Gust,  // the same as wind that rises and falls; if each begins in the middle of another, it blows
               // evenly
    };

    struct Note {
        Tone Sound = Tone::Pluck;
        // In seconds.
        float Start = 0;
        float Length = 1;
        // In semitones, where 69 is the A of 440 Hz.
        float Pitch = 69;
        float Volume = 0.2f;
        // Change of the pitch from the note's start to its end, in semitones.
        float Glide = 0;
    };

    explicit Synthesizer(float seconds)
        : _seconds(seconds) {}

    // Adds a note to the sound. A note that rings beyond the end continues at the start, so that the sound
    // loops seamlessly.
    void Add(const Note& note) { _notes.push_back(note); }

    // Renders the sound, to one channel.
    Engine::SoundData Data() const;
    // Renders the sound as it is heard in a hall, to two channels.
    Engine::SoundData DataInHall() const;

private:
    std::vector<float> Mix() const;

    float _seconds;
    std::vector<Note> _notes;
};

}
