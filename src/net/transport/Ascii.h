#pragma once

#include "net/transport/BigEndian.h"

#include <string>
#include <string_view>

// Names travel as ASCII: each other character becomes a question mark, on both ways.
namespace Gravelwing {

// How many bytes the text takes.
std::size_t LengthInAscii(std::string_view text);
void WriteAscii(std::string_view text, BigEndianBinaryWriter& writer);
std::string ReadAscii(Engine::ByteView bytes);

}
