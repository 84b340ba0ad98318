/*
 * Declares hashing for raw bytes and for text, with an enumeration by which the caller names the
 * algorithm.
 */
#pragma once

#include "engine/values/Bytes.h"

namespace Quenlow::Security::Scripts::Hash {

enum class HashAlgorithm { Sha256 };

// Computes hashes as hexadecimal text.
class HashGenerator {
public:
    HashGenerator() = delete;

    static std::string GetHash(HashAlgorithm algorithm, Engine::ByteView bytes);
    static std::string GetHash(HashAlgorithm algorithm, std::string_view text);
};

}
