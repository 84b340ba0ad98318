/*
 * Converts UTF-8 text to ASCII bytes for sending, and received bytes back to text.
 */
#include "net/transport/Ascii.h"

#include <algorithm>

namespace Gravelwing {

namespace {

bool IsAscii(char character) {
    return static_cast<unsigned char>(character) < 0x80;
}

// Whether the byte is the first one of a UTF-8 character.
bool IsFirstOfCharacter(char byte) {
    return (static_cast<unsigned char>(byte) & 0xC0) != 0x80;
}

}

// Counts characters, not bytes: "é" is C3 A9 in UTF-8 but counts as 1, like the single '?' written
// for it.
std::size_t LengthInAscii(std::string_view text) {
    return static_cast<std::size_t>(std::ranges::count_if(text, IsFirstOfCharacter));
}

void WriteAscii(std::string_view text, BigEndianBinaryWriter& writer) {
    if (std::ranges::all_of(text, IsAscii)) {
        writer.Write(Engine::BytesOf(text));
        return;
    }
    for (const char byte : text) {
        if (IsFirstOfCharacter(byte))
            writer.Write(IsAscii(byte) ? byte : '?');
    }
}

std::string ReadAscii(Engine::ByteView bytes) {
    std::string text(Engine::TextOf(bytes));
    // Replaces byte by byte, so the length is kept: C3 A9 becomes two question marks here.
    std::ranges::replace_if(text, [](char byte) { return !IsAscii(byte); }, '?');
    return text;
}

}
