#pragma once

#include "engine/tasks/Task.h"
#include "engine/values/Bytes.h"

#include <filesystem>
#include <functional>
#include <optional>

namespace Quenlow::Zimbary::Gameplay::Utils::Cache {

// A downloaded file on the device, with the hash under which the server announced it. The content is returned
// only if it is unchanged since the game stored it. All state is on the disk and in the key-value store, so
// several instances may represent the same file.
class ASafeCache : public Engine::Counted {
public:
    // The server's hash of the stored version, or an empty text.
    std::string LocalHash() const;

    // Whether valid content of any version is stored.
    bool HasValidLocalCopy() const;

    // Whether valid content with this hash from the server is stored.
    bool IsUpToDate(const std::optional<std::string>& remoteHash) const;

    // The content, or none if it is missing or was changed.
    std::optional<Engine::Bytes> StoredValue() const;

    // Stores content with the server's hash of it. A failure is logged and the earlier version stays.
    void UpdateWith(Engine::ByteView content, const std::string& contentHash);

    // Does the same, but writes the files on another thread.
    Engine::Task<> UpdateInBackground(Engine::Bytes content, std::string contentHash);

    // Marks the stored content as invalid.
    void Evict();

protected:
    // The prefix is a folder within the game's data folder, with a slash at both ends. The file name must not
    // contain a slash.
    ASafeCache(const std::string& fileName, const std::string& storagePathPrefix,
        const std::string& localContentHashKeyPrefix);

private:
    virtual bool ShouldEncrypt() const = 0;
    // The key for the signature of the file, in Base64.
    virtual std::string SafeCachingKey() const = 0;

    std::function<void()> Writing(Engine::Bytes content) const;
    std::optional<Engine::Bytes> VerifiedContent() const;
    bool HasStoredContent() const;

    std::filesystem::path _fileStoragePath;
    std::filesystem::path _hashStoragePath;
    std::string _localHashPlayerPrefKey;
};

}
