#pragma once

#include "net/transport/BigEndian.h"

#include <string>
#include <string_view>

// Names are sent as ASCII text. Other characters are replaced by question marks, when writing and when
// reading.
namespace Gravelwing {

// The number of bytes that WriteAscii writes.
std::size_t LengthInAscii(std::string_view text);
void WriteAscii(std::string_view text, BigEndianBinaryWriter& writer);
std::string ReadAscii(Engine::ByteView bytes);

}
