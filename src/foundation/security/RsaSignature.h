#pragma once

#include "foundation/security/HashGenerator.h"

namespace Quenlow::Security::Scripts::CryptographicSignature {

// A public RSA key. Both numbers are big-endian.
struct RsaParameters {
    Engine::Bytes Modulus;
    Engine::Bytes Exponent;
};

// Verifies that a hash was signed with the private key that belongs to a public key (RSASSA-PKCS1-v1_5).
class RsaSignature {
public:
    RsaSignature(RsaParameters parameters, Hash::HashAlgorithm algorithm)
        : _parameters(std::move(parameters))
        , _algorithm(algorithm) {}

    // The hash and the signature are in Base64; anything else throws FormatError. The hash is used as it is,
    // not hashed again.
    bool VerifyHash(std::string_view hash, std::string_view signature) const;

private:
    RsaParameters _parameters;
    Hash::HashAlgorithm _algorithm;
};

namespace RSASignature {

class RsaParametersConverter {
public:
    RsaParametersConverter() = delete;

    // Parses <RSAKeyValue><Modulus>..</Modulus><Exponent>..</Exponent></RSAKeyValue> with numbers in Base64.
    static RsaParameters ToRsaParameters(const std::string& publicKey);
};

}

}
