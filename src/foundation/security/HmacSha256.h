#pragma once

#include "engine/values/Bytes.h"

namespace Quenlow::Security::Scripts::CryptographicSignature::HmacSha256Signature {

// Signs bytes with a secret key, so that code with the same key can check that they are unchanged. Signatures
// are Base64 text.
class HmacSha256 {
public:
    // The key is the Base64 text of its bytes; it is read when something is signed.
    explicit HmacSha256(std::string key)
        : _key(std::move(key)) {}

    std::string Sign(Engine::ByteView bytes) const;

    // Takes the same time wherever the signature is wrong.
    bool Verify(Engine::ByteView bytes, std::string_view signature) const;

private:
    std::string _key;
};

// Whether two texts are the same, in a time that does not tell where they differ.
bool AreEqualInConstantTime(std::string_view a, std::string_view b);

}
