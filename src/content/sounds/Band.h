#pragma once

#include "content/sounds/Synthesizer.h"

#include <string_view>

namespace Content {

// A part of a tune: what is played, and how. In each pattern the characters share the bar evenly, as the
// notes of a lead sheet do; "." is a rest.
struct Passage {
    // A lead sheet.
    std::string_view Notes;
    Synthesizer::Tone Lead = Synthesizer::Tone::Flute;
    // "1" is the bass of the chord, "5" the fifth above it.
    std::string_view Bass = "1";
    // Single notes of the chord, from "0", the lowest, to "3".
    std::string_view Harp;
    // "x" is the whole chord.
    std::string_view Guitar;
    // "o" is a drum, "x" a brush.
    std::string_view Drums;
    // The volume of chords that are held for whole bars.
    float Strings = 0;
};

// Plays passages one after the other, as a loop. `bar` is the length of a bar in seconds.
Synthesizer PlayTune(float bar, const std::vector<Passage>& passages);

}
