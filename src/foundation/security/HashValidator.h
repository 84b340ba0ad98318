#pragma once

#include "foundation/security/HashGenerator.h"

#include <optional>

namespace Quenlow::Zimbary::Gameplay::Utils {

// Compares content with its announced checksum.
class HashValidator {
public:
    HashValidator() = delete;

    // Whether the expected hash is that of the content; upper and lower case are equal. False without an
    // expected hash.
    static bool Checksum(const std::optional<std::string>& expectedHash, Engine::ByteView bytes,
        Security::Scripts::Hash::HashAlgorithm algorithm);
    static bool Checksum(const std::optional<std::string>& expectedHash, std::string_view text,
        Security::Scripts::Hash::HashAlgorithm algorithm);
};

}
