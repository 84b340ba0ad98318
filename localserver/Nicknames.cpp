#include "localserver/Nicknames.h"

#include <algorithm>

namespace LocalServer {

std::string RefusalOfNickname(const std::string& nickname) {
    constexpr int Shortest = 3;
    constexpr int Longest = 20;
    // In UTF-8, every character has exactly one byte that is not a continuation byte.
    const auto letters =
        std::ranges::count_if(nickname, [](char unit) { return (unit & 0xC0) != 0x80 && unit != ' '; });
    if (letters < Shortest)
        return "TOO_SHORT";
    if (letters > Longest)
        return "TOO_LONG";
    // "#" separates a nickname from the number that distinguishes players of the same name.
    const auto isForbidden = [](unsigned char unit) { return unit < ' ' || unit == '#' || unit == 127; };
    if (std::ranges::any_of(nickname, isForbidden))
        return "INVALID_CHARACTERS";
    std::string lower = nickname;
    std::ranges::transform(lower, lower.begin(),
        [](char unit) { return unit >= 'A' && unit <= 'Z' ? static_cast<char>(unit + 32) : unit; });
    for (const char* word : {"damn", "idiot", "merda", "mierda", "aptal", "goblok"}) {
        if (lower.find(word) != lower.npos)
            return "PROFANE";
    }
    return "";
}

}
