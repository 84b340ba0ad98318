#pragma once

#include "engine/values/Bytes.h"

#include <optional>

namespace Quenlow::Security::Scripts::Encryption::AesCrypto {

// Encrypts texts with AES in CBC mode. The key has 16, 24 or 32 ASCII characters. Failures are logged, not
// thrown.
class AesCrypto {
public:
    // Returns none if it fails, also for an empty text.
    std::optional<Engine::Bytes> Encrypt(std::string_view text, std::string_view key) const;

    // Returns an empty text if it fails, which a wrong key usually causes.
    std::string Decrypt(Engine::ByteView bytes, std::string_view key) const;
};

}
