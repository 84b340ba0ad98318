#pragma once

#include "foundation/security/HashGenerator.h"

#include <optional>

namespace Quenlow::Zimbary::Gameplay::Utils {

// Compares content with the checksum that was announced for it.
class HashValidator {
public:
    HashValidator() = delete;

    // Whether the expected text is the digest of the content, in either case. No text matches nothing.
    static bool Checksum(const std::optional<std::string>& expectedHash, Engine::ByteView bytes,
        Security::Scripts::Hash::HashAlgorithm algorithm);
    static bool Checksum(const std::optional<std::string>& expectedHash, std::string_view text,
        Security::Scripts::Hash::HashAlgorithm algorithm);
};

}
