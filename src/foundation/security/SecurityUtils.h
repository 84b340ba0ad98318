#pragma once

#include "engine/graphics/Texture.h"

#include <filesystem>
#include <optional>

namespace Quenlow::Zimbary::Gameplay::Utils::Security {

// Signs and verifies the thumbnails that the game stores. Their key is configured in scrambled form.
class SecurityUtils {
public:
    SecurityUtils() = delete;

    // Returns the signature in lower-case hexadecimal digits. The key is a scrambled one.
    static std::string HMACSHA256(Engine::ByteView dataBytes, std::string_view hashKey);

    // Scrambles or unscrambles a key; applying it twice returns the original. Both keys are in Base64, of
    // bytes that are UTF-8 text.
    static std::string EncryptDecrypt(std::string_view value);

    // Loads the image in a file that the game stored. Returns none if the file, hash or key is missing, or if
    // the signature of the file differs from the expected one.
    static Engine::Ref<Engine::Texture> SecureLoadPNG(const std::filesystem::path& filePath,
        const std::optional<std::string>& secureHash, std::string_view hashKey);
};

}
