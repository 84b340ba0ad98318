/*
 * Computes a SHA-256 digest with OpenSSL and returns it as 64 hexadecimal digits.
 */
#include "foundation/security/HashGenerator.h"

#include "engine/core/Error.h"
#include "foundation/security/HexString.h"

#include <array>

#include <openssl/evp.h>

namespace Quenlow::Security::Scripts::Hash {

std::string HashGenerator::GetHash(HashAlgorithm algorithm, Engine::ByteView bytes) {
    // The digest below is fixed to SHA-256, so a new enumerator needs its own case before it can
    // pass here.
    if (algorithm != HashAlgorithm::Sha256)
        throw Engine::ArgumentOutOfRangeError("algorithm");
    std::array<std::uint8_t, EVP_MAX_MD_SIZE> digest;
    unsigned length = 0;
    if (!EVP_Digest(bytes.data(), bytes.size(), digest.data(), &length, EVP_sha256(), nullptr))
        throw Engine::InvalidOperationError("The digest could not be computed.");
    // The buffer fits OpenSSL's largest digest; only the 32 bytes counted in length are converted.
    return Utils::Convert::HexString::ToHexString({digest.data(), length});
}

std::string HashGenerator::GetHash(HashAlgorithm algorithm, std::string_view text) {
    return GetHash(algorithm, Engine::BytesOf(text));
}

}
