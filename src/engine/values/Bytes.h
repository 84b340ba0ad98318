#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

using Bytes = std::vector<std::uint8_t>;
using ByteView = std::span<const std::uint8_t>;

// The bytes of a text, as long as the text stays.
inline ByteView BytesOf(std::string_view text) {
    return {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()};
}

// Bytes read as a text, as long as they stay.
inline std::string_view TextOf(ByteView bytes) {
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

std::string ToBase64(ByteView bytes);

// White space between the characters is passed over; anything else that is no Base64 throws FormatError.
Bytes FromBase64(std::string_view text);

}
