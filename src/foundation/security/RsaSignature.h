#pragma once

#include "foundation/security/HashGenerator.h"

namespace Quenlow::Security::Scripts::CryptographicSignature {

// The public half of an RSA key: two numbers, each with its highest byte first.
struct RsaParameters {
    Engine::Bytes Modulus;
    Engine::Bytes Exponent;
};

// Tells whether a digest was signed by the owner of a key (RSASSA-PKCS1-v1_5).
class RsaSignature {
public:
    RsaSignature(RsaParameters parameters, Hash::HashAlgorithm algorithm)
        : _parameters(std::move(parameters))
        , _algorithm(algorithm) {}

    // Digest and signature are Base64 text; anything else throws FormatError. The digest is taken as it is.
    bool VerifyHash(std::string_view hash, std::string_view signature) const;

private:
    RsaParameters _parameters;
    Hash::HashAlgorithm _algorithm;
};

namespace RSASignature {

class RsaParametersConverter {
public:
    RsaParametersConverter() = delete;

    // Reads <RSAKeyValue><Modulus>..</Modulus><Exponent>..</Exponent></RSAKeyValue>, the numbers in Base64.
    static RsaParameters ToRsaParameters(const std::string& publicKey);
};

}

}
