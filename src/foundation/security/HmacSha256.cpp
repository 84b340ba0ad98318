/*
 * Computes HMAC-SHA256 signatures, and verifies one by signing the bytes again and comparing the
 * Base64 texts.
 */
#include "foundation/security/HmacSha256.h"

#include "engine/core/Error.h"

#include <array>

#include <openssl/crypto.h>
#include <openssl/hmac.h>

namespace Quenlow::Security::Scripts::CryptographicSignature::HmacSha256Signature {

std::string HmacSha256::Sign(Engine::ByteView bytes) const {
    const Engine::Bytes key = Engine::FromBase64(_key);
    // HMAC-SHA256 always yields 32 bytes, so the length output of HMAC is not requested.
    std::array<std::uint8_t, 32> signature;
    if (!HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()), bytes.data(), bytes.size(),
            signature.data(), nullptr))
        throw Engine::InvalidOperationError("The signature could not be computed.");
    return Engine::ToBase64(signature);
}

bool HmacSha256::Verify(Engine::ByteView bytes, std::string_view signature) const {
    return AreEqualInConstantTime(Sign(bytes), signature);
}

bool AreEqualInConstantTime(std::string_view a, std::string_view b) {
    // The sizes must match first, because CRYPTO_memcmp reads a.size() bytes from both texts.
    return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}

}
