#pragma once

#include "engine/values/Bytes.h"

namespace Quenlow::Security::Scripts::Utils::Convert {

// Converts bytes to hexadecimal digits and back, two digits for each byte without separators.
class HexString {
public:
    HexString() = delete;

    // The digits are in lower case.
    static std::string ToHexString(Engine::ByteView bytes);

    // Accepts digits in upper and lower case. Throws FormatError for anything else.
    static Engine::Bytes ToByteArray(std::string_view text);
};

}
