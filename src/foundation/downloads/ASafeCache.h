#pragma once

#include "engine/values/Bytes.h"

#include <filesystem>
#include <optional>

namespace Quenlow::Zimbary::Gameplay::Utils::Cache {

// One downloaded file, kept on the device together with the hash under which the server announced it. It is
// served only as long as it is what the game stored. The truth is on the disk and in the key-value store, so
// any number of these may stand for the same file.
class ASafeCache {
public:
    virtual ~ASafeCache() = default;
    ASafeCache(const ASafeCache&) = delete;
    ASafeCache& operator=(const ASafeCache&) = delete;

    // The server's hash of the stored version, or an empty text.
    std::string LocalHash() const;

    // Whether there is content, whatever its version.
    bool HasValidLocalCopy() const;

    // Whether there is content and the server still announces the same hash.
    bool IsUpToDate(const std::optional<std::string>& remoteHash) const;

    // The content, or none if it is missing or not what the game stored.
    std::optional<Engine::Bytes> StoredValue() const;

    // Stores content with the server's hash of it. A failure is logged and leaves the earlier version.
    void UpdateWith(Engine::ByteView content, const std::string& contentHash);

    // Forgets which version is stored, so that it no longer counts.
    void Evict();

protected:
    // The folder begins and ends with a slash and lies in the game's data folder; the file name holds none.
    ASafeCache(const std::string& fileName, const std::string& storagePathPrefix,
        const std::string& localContentHashKeyPrefix);

private:
    virtual bool ShouldEncrypt() const = 0;
    // The key of the files' signature, in Base64.
    virtual std::string SafeCachingKey() const = 0;

    std::optional<Engine::Bytes> VerifiedContent() const;
    bool HasStoredContent() const;

    std::filesystem::path _fileStoragePath;
    std::filesystem::path _hashStoragePath;
    std::string _localHashPlayerPrefKey;
};

}
