#pragma once

#include "engine/values/Text.h"

#include <algorithm>

namespace Vostra::VXCore::Utils::Extensions {

inline bool ContainsNonASCII(std::string_view text) {
    return std::ranges::any_of(text, [](char unit) { return static_cast<unsigned char>(unit) >= 128; });
}

// Makes text from another source safe within text with tags: it looks the same, but contains no tags.
inline std::string EscapeTags(std::string_view text) {
    return Engine::ReplaceAll(text, "<", "<\u200B");
}

}
