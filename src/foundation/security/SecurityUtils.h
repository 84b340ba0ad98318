#pragma once

#include "engine/graphics/Texture.h"

#include <filesystem>
#include <optional>

namespace Quenlow::Zimbary::Gameplay::Utils::Security {

// Signs the thumbnails that the game stores. Their key is configured in a scrambled form.
class SecurityUtils {
public:
    SecurityUtils() = delete;

    // The signature in hexadecimal digits of lower case. The key is a scrambled one.
    static std::string HMACSHA256(Engine::ByteView dataBytes, std::string_view hashKey);

    // Scrambles a key, or unscrambles it: doing it twice gives the key back. Both are Base64 text, of bytes
    // that are themselves text.
    static std::string EncryptDecrypt(std::string_view value);

    // The picture in a file that the game stored; none if there is no such file, hash or key, or if the
    // file's signature is not exactly the expected one.
    static Engine::Ref<Engine::Texture> SecureLoadPNG(const std::filesystem::path& filePath,
        const std::optional<std::string>& secureHash, std::string_view hashKey);
};

}
