#pragma once

#include "engine/values/Bytes.h"

#include <filesystem>
#include <optional>

namespace Quenlow::Security::Scripts::Utils::Cache {

// Keeps content in a file with its signature in a second one beside it, and gives it back only if it is still
// what was written. Whatever happens during a save, the old content or the new one can be loaded.
class SafeCaching {
public:
    SafeCaching() = delete;

    // The key is Base64 text. Throws IoError if the files cannot be written.
    static void Save(Engine::ByteView data, const std::string& key, const std::filesystem::path& filePath,
        const std::filesystem::path& hashPath);

    // The content, or none if it is missing or does not fit its signature.
    static std::optional<Engine::Bytes> Load(const std::string& hashKey,
        const std::filesystem::path& filePath, const std::filesystem::path& hashPath);
};

}
