#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

using Bytes = std::vector<std::uint8_t>;
using ByteView = std::span<const std::uint8_t>;

// The bytes of a text. The view is valid as long as the text.
inline ByteView BytesOf(std::string_view text) {
    return {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()};
}

// The bytes as a text. The view is valid as long as the bytes.
inline std::string_view TextOf(ByteView bytes) {
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

std::string ToBase64(ByteView bytes);

// Decodes Base64. White space is ignored; any other invalid character throws FormatError.
Bytes FromBase64(std::string_view text);

}
