#pragma once

#include "engine/core/Counted.h"
#include "engine/values/OrderedMap.h"
#include "foundation/downloads/ASafeCache.h"

namespace Quenlow::Zimbary::Gameplay::Utils::Cache {

// A folder of cached downloads, identified by their file names.
class ASafeCacheFetcher : public Engine::Counted {
public:
    // Whether the stored file has this hash from the server.
    bool IsFileUpToDate(const std::string& fileName, const std::optional<std::string>& remoteHash);

    // The content of the file; empty if it is missing or was changed.
    Engine::Bytes FetchCache(const std::string& fileName);

    // Stores content with the server's hash of it. Without a hash nothing is stored.
    void UpdateCache(
        const std::string& fileName, Engine::ByteView content, const std::optional<std::string>& contentHash);

    // Does the same, but writes the files on another thread.
    Engine::Task<> UpdateCacheInBackground(
        const std::string& fileName, Engine::Bytes content, const std::optional<std::string>& contentHash);

    // The server's hash of the stored file, or none if there is no valid file.
    std::optional<std::string> TryGetValidCacheHash(const std::string& fileName);

    // Deletes everything in the folder.
    void CleanCache();

protected:
    ASafeCacheFetcher() = default;

private:
    // The folder within the game's data folder, with a slash at both ends.
    virtual std::string StoragePathPrefix() const = 0;
    virtual Engine::Ref<ASafeCache> CreateASafeCache(const std::string& fileName) const = 0;

    ASafeCache& GetCache(const std::string& fileName);

    Engine::OrderedMap<std::string, Engine::Ref<ASafeCache>> _aCaches;
};

}
