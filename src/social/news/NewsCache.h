/*
 * Adapts the general cache classes to the news: the fetcher names the storage folder and creates
 * the cache object for a file, which in turn contributes its key prefix and integrity key.
 */
#pragma once

#include "foundation/downloads/ASafeCacheFetcher.h"

namespace Quenlow::Zimbary::Gameplay::News {

// The cache file for the downloaded news.
class InfluencerNewsSafeCache final : public Utils::Cache::ASafeCache {
public:
    static constexpr const char* LOCAL_CONTENT_HASH_KEY_PREFIX = "com.quenlow.cache.news.";

    InfluencerNewsSafeCache(const std::string& fileName, const std::string& storagePathPrefix)
        : ASafeCache(fileName, storagePathPrefix, LOCAL_CONTENT_HASH_KEY_PREFIX) {}

private:
    // The news is stored as plain text; the key below is there for integrity, not for secrecy.
    bool ShouldEncrypt() const override { return false; }

    std::string SafeCachingKey() const override;
};

class InfluencerNewsJsonSafeCacheFetcher final : public Utils::Cache::ASafeCacheFetcher {
private:
    std::string StoragePathPrefix() const override { return "/Quenlow/Cache/News/"; }

    Engine::Ref<Utils::Cache::ASafeCache> CreateASafeCache(const std::string& fileName) const override {
        return Engine::Make<InfluencerNewsSafeCache>(fileName, StoragePathPrefix());
    }
};

}
