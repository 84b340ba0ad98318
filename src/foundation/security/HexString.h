#pragma once

#include "engine/values/Bytes.h"

namespace Quenlow::Security::Scripts::Utils::Convert {

// Bytes as hexadecimal digits, two for each byte and nothing between them.
class HexString {
public:
    HexString() = delete;

    // Digits are in lower case.
    static std::string ToHexString(Engine::ByteView bytes);

    // Takes digits in either case; throws FormatError for anything else.
    static Engine::Bytes ToByteArray(std::string_view text);
};

}
