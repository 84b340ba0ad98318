#pragma once

#include <array>
#include <string_view>
#include <vector>

namespace Content {

// A tune as musicians write it down. Each bar names its chord; then come the notes of the melody, which share
// the bar evenly. "-" holds the note before, "." is a rest.
//
//     const LeadSheet tune("C  E5 - G5 E5 | G/B  D5 - - B4 | Am7  C5 - . .");
struct LeadSheet {
    // Pitches are in semitones, where 69 is the A of 440 Hz.
    struct Bar {
        float Bass;
        // From low to high. Chords with a seventh leave their root to the bass.
        std::array<float, 4> Chord;
    };

    // Times are in bars, from the start of the tune.
    struct Note {
        float Start;
        float Length;
        float Pitch;
    };

    // Throws FormatError if a word is neither a note nor a known chord.
    explicit LeadSheet(std::string_view text);

    std::vector<Bar> Bars;
    std::vector<Note> Melody;
};

}
