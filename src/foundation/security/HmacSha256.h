#pragma once

#include "engine/values/Bytes.h"

namespace Quenlow::Security::Scripts::CryptographicSignature::HmacSha256Signature {

// Signs bytes with a secret key, and verifies that they are unchanged. Signatures are in Base64.
class HmacSha256 {
public:
    // The key is in Base64. It is decoded when something is signed.
    explicit HmacSha256(std::string key)
        : _key(std::move(key)) {}

    std::string Sign(Engine::ByteView bytes) const;

    // Takes constant time, so that it does not reveal where a signature is wrong.
    bool Verify(Engine::ByteView bytes, std::string_view signature) const;

private:
    std::string _key;
};

// Whether two texts are equal. The time does not depend on where they differ.
bool AreEqualInConstantTime(std::string_view a, std::string_view b);

}
