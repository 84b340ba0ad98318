#pragma once

#include "engine/values/Bytes.h"

#include <optional>

namespace Quenlow::Security::Scripts::Encryption::AesCrypto {

// Keeps texts unreadable on the device: AES in CBC mode, under a key of 16, 24 or 32 ASCII characters.
// Failures are logged, never raised.
class AesCrypto {
public:
    // None if it fails, as it does for an empty text.
    std::optional<Engine::Bytes> Encrypt(std::string_view text, std::string_view key) const;

    // Empty if it fails; so it mostly is under a wrong key.
    std::string Decrypt(Engine::ByteView bytes, std::string_view key) const;
};

}
