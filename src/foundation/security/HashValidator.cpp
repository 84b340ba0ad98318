/*
 * Hashes the content again and compares the result with the expected text.
 */
#include "foundation/security/HashValidator.h"

#include "engine/values/Text.h"

namespace Quenlow::Zimbary::Gameplay::Utils {

using Quenlow::Security::Scripts::Hash::HashAlgorithm;
using Quenlow::Security::Scripts::Hash::HashGenerator;

bool HashValidator::Checksum(
    const std::optional<std::string>& expectedHash, Engine::ByteView bytes, HashAlgorithm algorithm) {
    // Without an expected hash, nothing is computed. An empty expected text is compared like any
    // other and fails, since a hash has 64 digits.
    return expectedHash &&
           Engine::EqualsIgnoringCase(*expectedHash, HashGenerator::GetHash(algorithm, bytes));
}

bool HashValidator::Checksum(
    const std::optional<std::string>& expectedHash, std::string_view text, HashAlgorithm algorithm) {
    return Checksum(expectedHash, Engine::BytesOf(text), algorithm);
}

}
