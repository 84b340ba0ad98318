#include "localserver/Nicknames.h"

#include <algorithm>

namespace LocalServer {

std::string RefusalOfNickname(const std::string& nickname) {
    constexpr int Shortest = 3;
    constexpr int Longest = 20;
    // In UTF-8, a letter has one byte that does not go on with another one.
    const auto letters =
        std::ranges::count_if(nickname, [](char unit) { return (unit & 0xC0) != 0x80 && unit != ' '; });
    if (letters < Shortest)
        return "TOO_SHORT";
    if (letters > Longest)
        return "TOO_LONG";
    // The sign separates a name from the number that tells namesakes apart.
    const auto isForbidden = [](unsigned char unit) { return unit < ' ' || unit == '#' || unit == 127; };
    if (std::ranges::any_of(nickname, isForbidden))
        return "INVALID_CHARACTERS";
    std::string lower = nickname;
    std::ranges::transform(lower, lower.begin(),
        [](char unit) { return unit >= 'A' && unit <= 'Z' ? static_cast<char>(unit + 32) : unit; });
    for (const char* word : {"damn", "idiot", "merda"}) {
        if (lower.find(word) != lower.npos)
            return "PROFANE";
    }
    return "";
}

}
