#pragma once

#include <algorithm>
#include <string_view>

namespace Vostra::VXCore::Utils::Extensions {

inline bool ContainsNonASCII(std::string_view text) {
    return std::ranges::any_of(text, [](char unit) { return static_cast<unsigned char>(unit) >= 128; });
}

}
