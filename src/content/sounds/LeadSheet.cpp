#include "content/sounds/LeadSheet.h"

#include "engine/core/Error.h"

namespace Content {

namespace {

using Engine::FormatError;

// Takes the name of a note, like "F" or "Bb", off the front of a word. Returns its semitones above C.
int TakeName(std::string_view& word) {
    constexpr std::string_view Names = "C D EF G A B";
    const std::size_t semitones = word.empty() || word[0] == ' ' ? Names.npos : Names.find(word[0]);
    if (semitones == Names.npos)
        throw FormatError("A lead sheet has no note called '" + std::string(word) + "'.");
    word.remove_prefix(1);
    const int change = word.starts_with('#') ? 1 : word.starts_with('b') ? -1 : 0;
    word.remove_prefix(change == 0 ? 0 : 1);
    return static_cast<int>(semitones) + change;
}

// The first pitch with this name, from the lowest one on.
int PitchFrom(int lowest, int name) {
    return lowest + ((name - lowest) % 12 + 12) % 12;
}

float ReadNote(std::string_view word) {
    const int name = TakeName(word);
    const int octave = word.size() == 1 ? word[0] - '0' : -1;
    if (octave < 0 || octave > 9)
        throw FormatError("A note on a lead sheet needs its octave.");
    return static_cast<float>(12 * (octave + 1) + name);
}

LeadSheet::Bar ReadChord(std::string_view word) {
    // What is played over the bass, in semitones above the root.
    static const std::map<std::string_view, std::array<int, 3>> Kinds = {{"", {0, 4, 7}}, {"m", {0, 3, 7}},
        {"7", {4, 7, 10}}, {"m7", {3, 7, 10}}, {"maj7", {4, 7, 11}}, {"m6", {3, 7, 9}}, {"m7b5", {3, 6, 10}},
        {"7b9", {4, 10, 13}}};
    // The lowest string of a guitar, and a note that leaves room for the bass.
    constexpr int LowestBass = 40;
    constexpr int LowestChord = 57;
    int bass = TakeName(word);
    const auto kind = Kinds.find(word.substr(0, word.find('/')));
    if (kind == Kinds.end())
        throw FormatError("A lead sheet has no chord with the ending '" + std::string(word) + "'.");
    std::array<int, 3> notes = kind->second;
    for (int& note : notes)
        note = PitchFrom(LowestChord, bass + note);
    std::ranges::sort(notes);
    if (word.size() > kind->first.size()) {
        word.remove_prefix(kind->first.size() + 1);
        bass = TakeName(word);
    }
    return {static_cast<float>(PitchFrom(LowestBass, bass)),
        {static_cast<float>(notes[0]), static_cast<float>(notes[1]), static_cast<float>(notes[2]),
            static_cast<float>(notes[0] + 12)}};
}

}

LeadSheet::LeadSheet(std::string_view text) {
    for (const auto& bar : std::views::split(text, '|')) {
        std::istringstream words(std::string(bar.begin(), bar.end()));
        std::string chord;
        words >> chord;
        const std::vector<std::string> notes{std::istream_iterator<std::string>(words), {}};
        const float length = 1 / static_cast<float>(notes.size());
        for (std::size_t i = 0; i < notes.size(); ++i) {
            const float start = static_cast<float>(Bars.size()) + static_cast<float>(i) * length;
            if (notes[i] == "-" && !Melody.empty())
                Melody.back().Length += length;
            else if (notes[i] != ".")
                Melody.push_back({start, length, ReadNote(notes[i])});
        }
        Bars.push_back(ReadChord(chord));
    }
}

}
