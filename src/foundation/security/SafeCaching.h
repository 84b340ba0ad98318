#pragma once

#include "engine/values/Bytes.h"

#include <filesystem>
#include <optional>

namespace Quenlow::Security::Scripts::Utils::Cache {

// Stores downloaded content in a file and its signature in a second one. The content is returned only if it
// is unchanged. If the game ends during a save, either the old or the new content can be loaded. After a loss
// of power there may be none. May be used on any thread.
class SafeCaching {
public:
    SafeCaching() = delete;

    // The key is in Base64. Throws IoError if the files cannot be written.
    static void Save(Engine::ByteView data, const std::string& key, const std::filesystem::path& filePath,
        const std::filesystem::path& hashPath);

    // The content, or none if it is missing or does not match its signature.
    static std::optional<Engine::Bytes> Load(const std::string& hashKey,
        const std::filesystem::path& filePath, const std::filesystem::path& hashPath);
};

}
