/*
 * Translates between bytes and hexadecimal text, with the high half of each byte first.
 */
#include "foundation/security/HexString.h"

#include "engine/core/Error.h"
#include "engine/values/Text.h"

namespace Quenlow::Security::Scripts::Utils::Convert {

std::string HexString::ToHexString(Engine::ByteView bytes) {
    constexpr std::string_view Digits = "0123456789abcdef";
    std::string text;
    text.reserve(bytes.size() * 2);
    for (const std::uint8_t byte : bytes) {
        // For the byte 0x3f, the shift gives 3 and the mask below gives 15, so "3f" is appended.
        text += Digits[byte >> 4];
        text += Digits[byte & 15];
    }
    return text;
}

Engine::Bytes HexString::ToByteArray(std::string_view text) {
    Engine::Bytes bytes;
    bytes.reserve(text.size() / 2);
    for (std::size_t i = 0; i < text.size(); i += 2) {
        const auto byte = Engine::TryParseHex<std::uint8_t>(text.substr(i, 2));
        // An odd length leaves a single digit at the end: "abc" fails at i = 2.
        if (!byte || i + 1 == text.size())
            throw Engine::FormatError("The input is not a valid hex string.");
        bytes.push_back(*byte);
    }
    return bytes;
}

}
